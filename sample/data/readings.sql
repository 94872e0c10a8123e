-- A thousand days of each meter: 1,000,000 rows.
CREATE TABLE readings (Day DATE, Meter TEXT, District TEXT, Tariff TEXT, Used DECIMAL);

WITH RECURSIVE
numbers(n) AS (SELECT 0 UNION ALL SELECT n + 1 FROM numbers WHERE n < 999),
days AS MATERIALIZED (
    SELECT n, date('2023-04-07', '+' || n || ' days') AS day, 1 + 0.3 * cos((n + 85) * 2 * pi() / 365.25) AS season
    FROM numbers)
INSERT INTO readings
SELECT day, Meter, District, Tariff, CAST(Usual * season * (8 + 4 * noise(n * 1000 + meters.rowid)) AS INTEGER) / 10.0
FROM days CROSS JOIN meters;
