-- How the orders are to be delivered: one row, which "Save" overwrites.
CREATE TABLE dispatch (Depot TEXT, Day DATE, Remark TEXT, Vehicles INTEGER, Reserve INTEGER, Shift TEXT, Extras TEXT, Papers TEXT);
INSERT INTO dispatch VALUES ('Ashgate', '2026-01-12', NULL, 2, 10, 'Early', '["Tail lift"]', NULL);
