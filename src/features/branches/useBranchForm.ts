/*
 * Backs a sheet that creates a branch, or edits one when a listed branch is passed in. The fetched
 * record takes the place of the listed one as soon as it is there, and fills the fields. On
 * saving, read turns the fields into the values to write or answers with the first problem it
 * meets, so the order of its checks decides which message people see.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { isEmail, NO_EMAIL } from '@/core/text/isEmail';
import { branchWrites, useBranch, useBranches } from '@/domain/branches/branchQueries';
import type { Branch } from '@/domain/branches/types';
import { isPublishableBranchSlug } from '@/domain/online-store/website/publicAddress';

const NAME_MIN = 2;

export function useBranchForm(
  listed: Branch | undefined,
  onClose: () => void,
  onCreated?: (branchId: string) => void,
) {
  // A list may be minutes old, and a colleague may have closed the branch since.
  const { data: branch = listed } = useBranch(listed?.id);
  // Only a branch that exists can be the last active one, so the flag is false while a new one is
  // being entered.
  const { data: branches } = useBranches({}, listed !== undefined);
  // Falsy for a new or inactive branch and while the list has not arrived. With A active and B
  // closed it holds for A; once B is active too, it holds for neither.
  const isLastActive =
    branch?.isActive && branches?.items.every(({ id, isActive }) => id === branch.id || !isActive);
  /** What is emptied is cleared; what a new branch lacks is left out. */
  const optional = (text: string) => text.trim() || (branch ? null : undefined);

  return useRecordSheet({
    record: branch,
    writes: branchWrites,
    fields: {
      name: branch?.name ?? '',
      code: branch?.code ?? '',
      address: branch?.address ?? '',
      city: branch?.city ?? '',
      region: branch?.region ?? '',
      country: branch?.country ?? 'CL',
      phone: branch?.phone ?? '',
      email: branch?.email ?? '',
      isActive: branch?.isActive ?? true,
      isOpen: branch?.isOpen ?? true,
      slug: branch?.slug ?? '',
      storefrontEnabled: branch?.storefrontEnabled ?? false,
    },
    read(fields) {
      const name = fields.name.trim();
      if (name.length < NAME_MIN)
        return new FieldProblem('Nombre', 'El nombre es obligatorio (mín. 2).');
      // Only switching it off is refused, so the other fields of the last active branch can still
      // be edited.
      if (isLastActive && !fields.isActive) return LAST_ACTIVE;
      const email = optional(fields.email);
      // An address that stays as it was stored is not checked again, so an old malformed one does
      // not block other changes.
      if (email && email !== branch?.email && !isEmail(email)) {
        return new FieldProblem('Email', NO_EMAIL);
      }
      // Lower case comes before the check, so "Centro-Sur " is judged and stored as "centro-sur".
      // An emptied slug skips the rule.
      const slug = optional(fields.slug.toLowerCase());
      if (slug && !isPublishableBranchSlug(slug))
        return new FieldProblem('Dirección pública', SLUG_RULE);
      // The spread comes first so that the trimmed values replace the raw ones. The country and
      // the switches pass through untouched.
      return {
        ...fields,
        name,
        slug,
        code: optional(fields.code),
        address: optional(fields.address),
        city: optional(fields.city),
        region: optional(fields.region),
        phone: optional(fields.phone),
        email,
      };
    },
    onClose,
    onSaved({ id }) {
      // Judged by what the sheet was opened with: edits never report a creation.
      if (!listed) onCreated?.(id);
      onClose();
    },
    texts: {
      notCreated: 'No se pudo crear la sucursal.',
      notChanged: 'No se pudieron guardar los cambios.',
      notDeleted: 'No se pudo eliminar la sucursal.',
    },
  });
}

const LAST_ACTIVE =
  'Es la única sucursal activa: sin ella nadie podría entrar al negocio. Para cerrar unos días, apagá “Abierta”.';

const SLUG_RULE =
  'La dirección sólo admite minúsculas, números y guiones (3 a 80), sin empezar ni terminar en guión, y no puede ser un nombre reservado.';
