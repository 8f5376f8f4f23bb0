import tMenu from './tMenu.hbs';

interface Entry {
  title: string;
  /** Without further states. */
  address?: string;
  states: { name: string; address: string }[];
}

/** Lists addresses under their first name; the last of three or more is a state of what is before it. */
export function menuOf(addresses: readonly string[]): string {
  const groups = new Map<string, Map<string, Entry>>();
  for (const address of addresses.toSorted()) {
    const [group = '', ...names] = address.split('/');
    const name = names.length > 1 ? names.pop() : undefined;
    const title = names.join(' / ');
    const entries = groups.get(group) ?? new Map<string, Entry>();
    groups.set(group, entries);
    const entry = entries.get(title) ?? { title, states: [] };
    entries.set(title, entry);
    entry.states.push({ name: name ?? '', address });
  }
  return tMenu(
    [...groups].map(([name, entries]) => ({
      name,
      entries: [...entries.values()].map((entry) =>
        entry.states.length > 1 ? entry : { ...entry, ...entry.states[0], states: [] },
      ),
    })),
  );
}
