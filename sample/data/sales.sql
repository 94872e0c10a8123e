-- Orrin Vale Foods: what its stores ordered in 2024 and 2025. The types of the columns are their formats.
-- Details leave out those that are computed.
CREATE TABLE sales (Day DATE, Product TEXT, Revenue MONEY, Profit MONEY, Units INTEGER,
                    Category TEXT, Store TEXT, Region TEXT, Channel TEXT,
                    Year TEXT AS (substr(Day, 1, 4)) STORED,
                    Quarter TEXT AS ('Q' || ((substr(Day, 6, 2) + 2) / 3)) STORED,
                    Month TEXT AS (substr(Day, 1, 7)) STORED);

WITH RECURSIVE
stores(id, region, store, size, growth) AS (VALUES
    (0, 'North', 'Aldmoor', 1.3, 0.10), (1, 'North', 'Kelby', 0.8, 0.30), (2, 'North', 'Thornwick', 1.0, 0.05),
    (3, 'East', 'Brayford', 1.7, 0.22), (4, 'East', 'Elsworth', 1.2, 0.35), (5, 'East', 'Saltmere', 0.9, 0.15),
    (6, 'South', 'Corvale', 1.1, -0.12), (7, 'South', 'Lynholt', 0.6, 0.08), (8, 'South', 'Marden', 0.7, 0.20),
    (9, 'West', 'Dunmere', 1.4, 0.45), (10, 'West', 'Penrow', 0.8, 0.25), (11, 'West', 'Wexcombe', 0.5, 0.12)),
-- summer: how much more of it sells in July than on average.
products(id, category, product, price, margin, summer) AS (VALUES
    (0, 'Bakery', 'Rye Bread', 3.4, 0.34, -0.05), (1, 'Bakery', 'Oat Biscuits', 2.2, 0.41, -0.25),
    (2, 'Bakery', 'Apple Pie', 5.1, 0.38, -0.35), (3, 'Dairy', 'Hill Cheese', 7.6, 0.27, -0.10),
    (4, 'Dairy', 'Yoghurt', 1.9, 0.22, 0.15), (5, 'Dairy', 'Ice Cream', 4.8, 0.36, 0.80),
    (6, 'Drinks', 'Cider', 6.2, 0.31, 0.45), (7, 'Drinks', 'Coffee', 9.4, 0.29, -0.15),
    (8, 'Drinks', 'Lemonade', 2.1, 0.44, 0.70), (9, 'Produce', 'Apples', 2.6, 0.18, -0.10),
    (10, 'Produce', 'Berries', 4.4, 0.21, 0.75), (11, 'Produce', 'Tomatoes', 2.9, 0.16, 0.30)),
numbers(n) AS (SELECT 0 UNION ALL SELECT n + 1 FROM numbers WHERE n < 5847),
orders AS MATERIALIZED (
    SELECT n, n / 8 AS age, date('2024-01-01', '+' || (n / 8) || ' days') AS day,
           CAST(noise(n * 4) * 12 AS INTEGER) AS store_id, CAST(noise(n * 4 + 1) * 12 AS INTEGER) AS product_id
    FROM numbers),
sold AS (
    SELECT *, CAST(150 * size * (1 + growth * age / 731) * (1 - summer * cos((age - 15) * 2 * pi() / 365.25))
                   * (0.7 + 0.6 * noise(n * 4 + 2)) * iif(substr(day, 6, 2) = '12', 1.25, 1)
                   -- The cider fair in Dunmere.
                   * iif(store = 'Dunmere' AND category = 'Drinks' AND day LIKE '2025-09%', 3, 1) AS INTEGER) AS units
    FROM orders JOIN stores ON stores.id = store_id JOIN products ON products.id = product_id)
INSERT INTO sales (Day, Region, Store, Channel, Category, Product, Units, Revenue, Profit)
SELECT day, region, store,
       CASE WHEN noise(n * 4 + 3) < 0.12 + 0.16 * age / 731 THEN 'Online'
            WHEN noise(n * 4 + 3) < 0.8 THEN 'Shop' ELSE 'Wholesale' END,
       category, product, units, round(units * price), round(units * price * (margin + 0.04 * (size - 1)))
FROM sold ORDER BY n;
