export type NamedBranch = { id: string; name: string };

/** Stands for the whole business among the ids of the branches. */
const TENANT_WIDE_LOCATION_VALUE = '__ALL__';
const TENANT_WIDE_LABEL = 'Todo el negocio';

export const screenLocationOptions = (branches: readonly NamedBranch[]) => [
  { value: TENANT_WIDE_LOCATION_VALUE, label: TENANT_WIDE_LABEL },
  ...branches.map(({ id, name }) => ({ value: id, label: name })),
];

export const toLocationOptionValue = (locationId: string | null) =>
  locationId ?? TENANT_WIDE_LOCATION_VALUE;

export const fromLocationOptionValue = (value: string | null) =>
  value === TENANT_WIDE_LOCATION_VALUE ? null : value;

/** A branch that was switched off, or that the user may not see, has no name here. */
export function resolveScreenLocationLabel(
  locationId: string | null,
  branches: readonly NamedBranch[],
) {
  if (locationId == null) return TENANT_WIDE_LABEL;
  return branches.find(({ id }) => id === locationId)?.name ?? 'Otra sucursal';
}
