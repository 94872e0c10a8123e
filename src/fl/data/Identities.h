#pragma once

#include "fl/XMLCloneable.h"

namespace fl {

// A user, group or role of the server's security.
class Identity
{
public:
    virtual Text getName() const = 0;
    // A type of `AbstractIdentity`.
    virtual double getType() const = 0;

protected:
    ~Identity() = default;
};

class AbstractIdentity : public XMLCloneable,
                         public Identity,
                         public platform::HasEquals,
                         public platform::HasText
{
    CLASS_NAME(AbstractIdentity, XMLCloneable, "quorvane.fl.data.AbstractIdentity")
public:
    static constexpr int USER = 0;
    static constexpr int GROUP = 1;
    static constexpr int ROLE = 2;

    Text getName() const override { return {}; }
    double getType() const override { return -1; }

    // Any identity of the same name and type.
    bool equals(const Value& other) const override;
    Text toText() const override;
};

class DefaultIdentity : public AbstractIdentity
{
    CLASS_NAME(DefaultIdentity, AbstractIdentity, "quorvane.fl.data.DefaultIdentity",
               "quorvane.uql.util.DefaultIdentity")
public:
    explicit DefaultIdentity(const Text& name = {}, double type = kNaN) : name_(name), type_(type) {}

    Text getName() const override { return name_; }
    double getType() const override { return type_; }

    bool parseXML(const Xml& element) override;

protected:
    void describe(Fields& f) override;

private:
    Text name_;
    double type_;
};

// A node of the server's tree of users and roles: one of its folders, or an identity with its type.
class IdentityNode : public XMLCloneable
{
    CLASS_NAME(IdentityNode, XMLCloneable, "quorvane.fl.data.IdentityNode", "quorvane.uql.util.IdentityNode")
public:
    static constexpr int ROOT = -1;
    static constexpr int USERS = -2;
    static constexpr int ROLES = -3;

    explicit IdentityNode(const Text& name = {}, double type = 0, bool editable = false)
        : name_(name), type_(type), editable_(editable)
    {}

    const Text& getName() const { return name_; }
    double getType() const { return type_; }
    bool isEditable() const { return editable_; }

protected:
    void describe(Fields& f) override;

private:
    Text name_;
    double type_;
    bool editable_;
};

// The same under the server's other name.
class IdentityNode2 : public IdentityNode
{
    CLASS_NAME(IdentityNode2, IdentityNode, "quorvane.fl.data.IdentityNode2",
               "quorvane.vrel.security.SecurityEngine$IdentityNode2")
};

}  // namespace fl
