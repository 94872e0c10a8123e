#pragma once

#include "fl/Platform.h"

// A cube, whatever classes hold its description.
namespace fl {

class DataRef;

// A level of a dimension, or a measure.
class XCubeMember
{
public:
    virtual Text getName() const = 0;
    virtual Ref<DataRef> getDataRef() const = 0;
    // A name of `XSchema`.
    virtual Text getType() const = 0;
    virtual Text getFolder() const = 0;

protected:
    ~XCubeMember() = default;
};

class XDimension
{
public:
    virtual Text getName() const = 0;
    virtual int getLevelCount() const = 0;
    virtual IRef<XCubeMember> getLevelAt(int index) const = 0;
    // The place of a level; the count when there is none of that name.
    virtual int getScope(const Text& name) const = 0;

protected:
    ~XDimension() = default;
};

class VSDimension;
class VSMeasure;

class XCube
{
public:
    virtual Text getName() const = 0;
    virtual const List<Ref<VSDimension>>& getDimensions() const = 0;
    virtual Ref<VSDimension> getDimension(const Text& name) const = 0;
    virtual const List<Ref<VSMeasure>>& getMeasures() const = 0;
    virtual Ref<VSMeasure> getMeasure(const Text& name) const = 0;

protected:
    ~XCube() = default;
};

}  // namespace fl
