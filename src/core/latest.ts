/**
 * Work of which only the latest counts: a search while people type, a page that they ask for while
 * another one is on its way.
 *
 *     const opening = new Latest();
 *     …
 *     const signal = opening.begin(activePage()?.signal);
 *     const client = await read(id);
 *     if (!signal.aborted) show(client);
 */
export class Latest {
  #life = new AbortController();

  /** Ends the work before. The signal ends with the next call, and with any of those given. */
  begin(...others: (AbortSignal | undefined)[]): AbortSignal {
    const before = this.#life;
    this.#life = new AbortController();
    before.abort();
    const given = others.filter((other) => other !== undefined);
    return AbortSignal.any([this.#life.signal, ...given]);
  }

  /** Nobody wants it any more, and nothing takes its place. */
  end(): void {
    this.#life.abort();
  }
}

/** One for each of many, such as the lists of a page. */
export function latestOfEach<Subject extends object>(): (subject: Subject) => Latest {
  const known = new WeakMap<Subject, Latest>();
  return (subject) => {
    const latest = known.get(subject) ?? new Latest();
    known.set(subject, latest);
    return latest;
  };
}
