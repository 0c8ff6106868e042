/** Nobody is asked for the only branch there is. Null while there are several, or none is known yet. */
export const onlyBranchId = (branches: readonly { id: string }[] = []) =>
  branches.length === 1 ? (branches[0]?.id ?? null) : null;
