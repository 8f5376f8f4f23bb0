/** Takes every element out of the list that is loosely equal to the value: "" takes 0 and false too. */
export function cleanByValue<T>(list: T[], value: unknown): T[] {
  // biome-ignore lint/suspicious/noDoubleEquals: ids and empty values come as text or number
  const kept = list.filter((element) => element != value);
  list.splice(0, list.length, ...kept);
  return list;
}
