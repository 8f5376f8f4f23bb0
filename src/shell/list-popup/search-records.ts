/**
 * The positions of the records in which any field holds the query, whatever the case. Numbers count
 * by their digits, so an id finds its record; lists and records inside a record take no part.
 */
export function searchRecords(query: string, records: readonly object[]): number[] {
  const wanted = query.trim().toLowerCase();
  const found: number[] = [];
  records.forEach((record, position) => {
    if (Object.values(record).some((field) => holds(field, wanted))) found.push(position);
  });
  return found;
}

function holds(field: unknown, wanted: string): boolean {
  if (field === null || field === undefined || typeof field === 'object') return false;
  return String(field).toLowerCase().includes(wanted);
}
