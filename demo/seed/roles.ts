import type { GrantMap, PermissionKey } from '@/core/permissions/permissionKeys';
import { idOf } from '../engine/ids';
import type { Role } from '../records/people';
import { put, type State } from '../state';
import { RESTAURANT } from './businesses';
import { cashierGrants, cookGrants, managerGrants, ownerGrants, waiterGrants } from './grants';

const keysOf = (grants: GrantMap) => Object.keys(grants) as PermissionKey[];

type SampleRole = Pick<Role, 'name' | 'scope' | 'hierarchyLevel' | 'colorHex' | 'permissions'>;

const SAMPLE_ROLES: SampleRole[] = [
  {
    name: 'Dueño',
    scope: 'TENANT',
    hierarchyLevel: 100,
    colorHex: null,
    permissions: keysOf(ownerGrants),
  },
  {
    name: 'Encargado',
    scope: 'BRANCH',
    hierarchyLevel: 60,
    colorHex: '#8B5CF6',
    permissions: keysOf(managerGrants([])),
  },
  {
    name: 'Caja',
    scope: 'BRANCH',
    hierarchyLevel: 30,
    colorHex: '#10B981',
    permissions: keysOf(cashierGrants([])),
  },
  {
    name: 'Garzón',
    scope: 'BRANCH',
    hierarchyLevel: 20,
    colorHex: '#F59E0B',
    permissions: keysOf(waiterGrants([])),
  },
  {
    name: 'Cocina',
    scope: 'BRANCH',
    hierarchyLevel: 20,
    colorHex: '#3B82F6',
    permissions: keysOf(cookGrants([])),
  },
];

export const roleId = (name: string, tenantId: string = RESTAURANT): string =>
  idOf(`role ${name} ${tenantId}`);

/** What every business starts with. */
export function addRoles(state: State, tenantId: string): void {
  for (const role of SAMPLE_ROLES) {
    put(state.roles, {
      ...role,
      id: roleId(role.name, tenantId),
      tenantId,
      description: null,
      isSystem: role.scope === 'TENANT',
      deletedAt: null,
    });
  }
}
