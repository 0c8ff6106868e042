/** One refusal for lack of permissions, as the server sends it or a route guard builds it. */
export type PermissionDenial = {
  required: readonly string[];
  missing: readonly string[];
  /** "any": one of the keys would do; "all": every key is needed. */
  mode: 'any' | 'all';
  /** "read" when the refused action is looking at something. */
  action: string;
  /** Whether the check was made for a branch. If not, a missing active branch may be the cause. */
  branchScoped: boolean;
};

type PermissionLabelResolver = (key: string) => string;

let resolveLabel: PermissionLabelResolver | null = null;

export function setPermissionLabelResolver(resolver: PermissionLabelResolver | null) {
  resolveLabel = resolver;
}

export function permissionLabelOf(key: string): string {
  try {
    return resolveLabel?.(key) || key;
  } catch {
    return key;
  }
}

export function describePermissionDenial(
  denial: Partial<PermissionDenial>,
  labelOf = permissionLabelOf,
): { title: string; description?: string } {
  const title =
    denial.action === 'read'
      ? 'No tenés permiso para ver esto'
      : 'No tenés permiso para hacer esto';
  const sentences = [];
  const labels = missingKeys(denial).map((key) => `"${labelOf(key)}"`);
  if (labels.length > 0) sentences.push(missingSentence(labels, denial.mode));
  if (denial.branchScoped !== true) {
    sentences.push('Puede que no haya una sucursal activa: elegí una y probá de nuevo.');
  }
  return sentences.length > 0 ? { title, description: sentences.join(' ') } : { title };
}

/** The record may come straight from a server's answer, so the list may be absent or odd. */
function missingKeys({ missing }: Partial<PermissionDenial>): string[] {
  return Array.isArray(missing) ? missing.filter((key) => typeof key === 'string') : [];
}

function missingSentence(labels: string[], mode: PermissionDenial['mode'] | undefined) {
  const list = labels.join(', ');
  if (mode === 'any') return `Necesitás alguno de estos permisos: ${list}.`;
  return labels.length === 1
    ? `Te falta el permiso ${list}.`
    : `Te faltan estos permisos: ${list}.`;
}
