-- What the warehouse of Quenby Freight has on order.
CREATE TABLE orders (Article TEXT, Supplier TEXT, Quantity INTEGER, Price DECIMAL, Due DATE, Urgent TEXT, Code SECRET);
INSERT INTO orders VALUES
    ('Pallets', 'Holt Timber', 120, 14.5, '2026-01-12', 'false', NULL),
    ('Stretch film', 'Packwell', 60, 8.2, '2026-01-08', 'true', NULL),
    ('Cartons, large', 'Packwell', 900, 1.1, '2026-01-15', 'false', NULL),
    ('Labels', 'Inkline', 40, 12.0, '2026-01-09', 'true', NULL),
    ('Straps', 'Holt Timber', 75, 6.4, '2026-01-20', 'false', NULL);
