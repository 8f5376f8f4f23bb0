/** What was given, or the fallback in the place of nothing: 0, false, "" and "0" are nothing here. */
export const value = <Given, Fallback>(
  given: Given,
  fallback: Fallback,
): NonNullable<Given> | Fallback =>
  given === undefined || Number(given) === 0 ? fallback : (given as NonNullable<Given>);
