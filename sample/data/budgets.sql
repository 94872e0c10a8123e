CREATE TABLE budgets (Supplier TEXT, Budget MONEY);
INSERT INTO budgets VALUES ('Holt Timber', 4000), ('Inkline', 1000), ('Packwell', 2500);
