/*
 * Turns a position into at most one address, in the nearest city of a small built-in table. The
 * table is parsed once, when the module loads, and addressesAt only reads the result. It measures
 * the distance to each city, drops those too far away and builds an address from the closest one
 * left.
 */
import { STATE_NAMES } from './states'

/** One or two cities of each state: the state's code, latitude, longitude, ZIP code and name. */
const CITIES = `
AK 61.22 -149.90 99501 Anchorage
AL 33.52 -86.80 35203 Birmingham
AR 34.75 -92.29 72201 Little Rock
AZ 33.45 -112.07 85004 Phoenix
CA 34.05 -118.24 90012 Los Angeles
CA 37.77 -122.42 94102 San Francisco
CO 39.74 -104.99 80202 Denver
CT 41.76 -72.67 06103 Hartford
DC 38.90 -77.04 20001 Washington
DE 39.75 -75.55 19801 Wilmington
FL 25.76 -80.19 33130 Miami
FL 28.54 -81.38 32801 Orlando
GA 33.75 -84.39 30303 Atlanta
HI 21.31 -157.86 96813 Honolulu
IA 41.59 -93.62 50309 Des Moines
ID 43.62 -116.20 83702 Boise
IL 41.88 -87.63 60602 Chicago
IN 39.77 -86.16 46204 Indianapolis
KS 37.69 -97.34 67202 Wichita
KY 38.25 -85.76 40202 Louisville
LA 29.95 -90.07 70112 New Orleans
MA 42.36 -71.06 02108 Boston
MD 39.29 -76.61 21202 Baltimore
ME 43.66 -70.26 04101 Portland
MI 42.33 -83.05 48226 Detroit
MN 44.98 -93.27 55401 Minneapolis
MO 38.63 -90.20 63101 St. Louis
MO 39.10 -94.58 64106 Kansas City
MS 32.30 -90.18 39201 Jackson
MT 45.78 -108.50 59101 Billings
NC 35.23 -80.84 28202 Charlotte
ND 46.88 -96.79 58102 Fargo
NE 41.26 -95.93 68102 Omaha
NH 42.99 -71.46 03101 Manchester
NJ 40.74 -74.17 07102 Newark
NM 35.08 -106.65 87102 Albuquerque
NV 36.17 -115.14 89101 Las Vegas
NY 40.71 -74.01 10007 New York
OH 39.96 -83.00 43215 Columbus
OK 35.47 -97.52 73102 Oklahoma City
OR 45.52 -122.68 97204 Portland
PA 39.95 -75.17 19107 Philadelphia
PA 40.44 -80.00 15222 Pittsburgh
RI 41.82 -71.41 02903 Providence
SC 32.78 -79.93 29401 Charleston
SD 43.55 -96.73 57104 Sioux Falls
TN 36.16 -86.78 37219 Nashville
TX 29.76 -95.37 77002 Houston
TX 32.78 -96.80 75201 Dallas
UT 40.76 -111.89 84111 Salt Lake City
VA 37.54 -77.44 23219 Richmond
VT 44.48 -73.21 05401 Burlington
WA 47.61 -122.33 98104 Seattle
WI 43.04 -87.91 53202 Milwaukee
WV 38.35 -81.63 25301 Charleston
WY 41.14 -104.82 82001 Cheyenne`
  .trim()
  .split('\n')
  .map(line => {
    // A city's name can contain spaces, so it comes last and takes all remaining parts: "St." and
    // "Louis" are joined again below. The ZIP code stays a string, because as a number 02108 would
    // lose its leading zero.
    const [code = '', latitude, longitude, postalCode = '', ...name] = line.split(' ')
    return {
      latitude: Number(latitude),
      longitude: Number(longitude),
      postalCode,
      city: name.join(' '),
      region: STATE_NAMES[code],
    }
  })

/** About 30 miles. Whoever is farther out types the address. */
const NEAR_DEGREES = 0.5

/**
 * The address at a position, for browsers, which can't tell it themselves. There is no map here: the
 * street is made up, and the city is the one nearby.
 */
export function addressesAt(latitude: number, longitude: number) {
  // Several cities can be near enough, so the order matters. At 40.00, -75.20, Philadelphia is
  // about 0.06 degrees away and Wilmington about 0.43. Both pass the filter, and sorting puts
  // Philadelphia first.
  const near = CITIES.map(city => ({
    city,
    far: Math.hypot(city.latitude - latitude, city.longitude - longitude),
  }))
    .filter(({ far }) => far < NEAR_DEGREES)
    .sort((one, other) => one.far - other.far)
  // The list is empty if no city is near. The street number depends on the latitude alone and lies
  // between 1 and 900: 40.00 gives 400000, the remainder 400 and so number 401.
  return near.slice(0, 1).map(({ city: { city, region, postalCode } }) => ({
    streetNumber: String(1 + (Math.floor(Math.abs(latitude * 10_000)) % 900)),
    street: 'Main Street',
    city,
    region,
    postalCode,
  }))
}
