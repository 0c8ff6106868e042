import { permissionLabel } from '@/core/permissions/permissionDictionary';
import { plainText } from '@/core/text/plainText';
import {
  groupPermissionsByModule,
  isPermissionUiExcluded,
  moduleLabel,
  type Permission,
} from '@/domain/people/permissions/permissionCatalog';

/** What can be given or taken, module by module, narrowed down by a search. */
export function permissionGroups(catalog: readonly Permission[], search: string) {
  const term = plainText(search);
  const isFound = ({ key, description }: Permission) =>
    plainText(key).includes(term) || plainText(description ?? '').includes(term);
  return groupPermissionsByModule(
    catalog.filter((permission) => !isPermissionUiExcluded(permission) && isFound(permission)),
  );
}

/** The chosen one stays among them, so that its field goes on naming it. */
export function permissionOptions(
  groups: ReturnType<typeof permissionGroups>,
  chosen: Permission | undefined,
) {
  const found = groups.flatMap(({ permissions }) => permissions);
  const isHidden = chosen && !found.includes(chosen);
  return (isHidden ? [chosen, ...found] : found).map((permission) => ({
    value: permission.id,
    label: `${moduleLabel(permission.module || 'GENERAL')} · ${permissionLabel(permission)}`,
  }));
}
