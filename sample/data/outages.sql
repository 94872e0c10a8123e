CREATE TABLE outages (Day DATE, District TEXT, Cause TEXT, Minutes INTEGER, Homes INTEGER);

WITH RECURSIVE numbers(n) AS (SELECT 0 UNION ALL SELECT n + 1 FROM numbers WHERE n < 59)
INSERT INTO outages
SELECT date('2025-01-03', '+' || (n * 6) || ' days'),
       json_extract('["Harbour", "Hillside", "Old Town", "Riverside", "Westfield"]', '$[' || CAST(noise(n + 50) * 5 AS INTEGER) || ']'),
       json_extract('["Storm", "Cable", "Works", "Overload"]', '$[' || CAST(pow(noise(n + 150), 1.6) * 4 AS INTEGER) || ']'),
       CAST(8 + 180 * pow(noise(n + 250), 3) AS INTEGER), CAST(20 + 900 * pow(noise(n + 350), 2) AS INTEGER)
FROM numbers;
