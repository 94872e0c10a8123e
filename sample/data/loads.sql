-- The load of each district in megawatts, hour by hour through one day.
CREATE TABLE loads (Hour INTEGER, District TEXT, Load DECIMAL, Capacity INTEGER);

WITH RECURSIVE
hours(h) AS (SELECT 0 UNION ALL SELECT h + 1 FROM hours WHERE h < 23),
districts(id, district, capacity, morning, evening) AS (VALUES
    (0, 'Harbour', 120, 0.45, 0.25), (1, 'Hillside', 70, 0.25, 0.50), (2, 'Old Town', 90, 0.35, 0.45),
    (3, 'Riverside', 80, 0.30, 0.40), (4, 'Westfield', 140, 0.40, 0.35))
INSERT INTO loads
SELECT h, district, round(capacity * (0.36 + morning * exp(-pow((h - 9.5) / 3.2, 2)) + evening * exp(-pow((h - 18.5) / 2.8, 2))
                                      + 0.04 * noise(h * 5 + id)), 1), capacity
FROM hours, districts;
