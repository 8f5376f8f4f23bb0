/**
 * An operation on records that an environment keeps nothing of. It answers at once; hooks know it,
 * and tell nobody that something has been deleted.
 */
export const nothing = async (): Promise<undefined> => undefined;
