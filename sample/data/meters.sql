-- Tamsin Energy: a thousand meters, and what each of them uses on an ordinary day.
CREATE TABLE meters (Meter TEXT, District TEXT, Tariff TEXT, Area INTEGER, Usual DECIMAL);

WITH RECURSIVE
numbers(n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM numbers WHERE n < 1000),
sites AS (SELECT n, iif(noise(n) < 0.7, 'Home', 'Business') AS tariff, 40 + 220 * noise(n + 1000) * noise(n + 2000) AS area
          FROM numbers)
INSERT INTO meters
SELECT printf('M-%04d', n), json_extract('["Harbour", "Hillside", "Old Town", "Riverside", "Westfield"]', '$[' || (n % 5) || ']'),
       tariff, round(area), round(iif(tariff = 'Home', 3 + area * 0.07, 9 + area * 0.13) * (0.7 + 0.6 * noise(n + 3000)), 1)
FROM sites;
