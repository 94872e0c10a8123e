-- Quenby Freight: its tours in 2025. Delay is in minutes after the promised hour.
CREATE TABLE deliveries (Day DATE, Month MONTH, Depot TEXT, Driver TEXT, Service TEXT, Parcels INTEGER, Delay INTEGER);

WITH RECURSIVE
drivers(id, depot, driver, haste) AS (VALUES
    (0, 'Ashgate', 'Mara Ellwood', 0.06), (1, 'Ashgate', 'Tom Rydell', 0.11), (2, 'Ashgate', 'Ines Calder', 0.08),
    (3, 'Ashgate', 'Jon Averly', 0.15), (4, 'Fenwick', 'Lea Norcott', 0.05), (5, 'Fenwick', 'Sam Okley', 0.18),
    (6, 'Fenwick', 'Ravi Denholm', 0.09), (7, 'Fenwick', 'Ola Brandt', 0.12), (8, 'Northquay', 'Eva Lindqvist', 0.07),
    (9, 'Northquay', 'Ben Harrow', 0.21), (10, 'Northquay', 'Kit Sallow', 0.10), (11, 'Northquay', 'Noor Wexley', 0.13)),
numbers(n) AS (SELECT 0 UNION ALL SELECT n + 1 FROM numbers WHERE n < 4379),
tours AS (SELECT n, date('2025-01-01', '+' || (n / 12) || ' days') AS day FROM numbers)
INSERT INTO deliveries
SELECT day, substr(day, 1, 7), depot, driver,
       CASE WHEN noise(n * 3) < 0.55 THEN 'Standard' WHEN noise(n * 3) < 0.85 THEN 'Express' ELSE 'Chilled' END,
       CAST(40 + 60 * noise(n * 3 + 1) AS INTEGER),
       -- Snow in February, and the rush before Christmas.
       iif(noise(n * 3 + 2) < haste * CASE substr(day, 6, 2) WHEN '02' THEN 2.2 WHEN '12' THEN 1.6 ELSE 0.9 END,
           CAST(5 + 70 * noise(n + 90000) AS INTEGER), 0)
FROM tours JOIN drivers ON drivers.id = n % 12;
