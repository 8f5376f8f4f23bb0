/** The jobs that are done. The device doesn't keep them: the server lists them. */
export const complete = {
  filterData: {} as Record<string, unknown>,
  /** The users whose jobs are asked for; none stands for all. */
  searchAssignedTo: [] as unknown[],

  clearFilters(): void {
    Object.assign(complete, { filterData: {}, searchAssignedTo: [] });
  },
};
