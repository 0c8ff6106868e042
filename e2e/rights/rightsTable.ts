import type { PermissionKey } from '@/core/permissions/permissionKeys';
import type { Place, Sheet } from './places';

const LEGEND = `Who finds which actions. After an arrow stand the rights without which an owner doesn't find one.
"…" is a name, a sum or a time of the sample restaurant. The test beside it writes this file.
`;

const ROLES = ['owner', 'manager', 'cashier', 'waiter', 'cook'] as const;
type Role = (typeof ROLES)[number];

type Block = {
  title: string;
  visitors: Set<Role>;
  actions: Map<string, { roles: Set<Role>; needs: PermissionKey[] }>;
};

export function createRightsTable(places: readonly Place[]) {
  const blocks = new Map<Place | Sheet, Block>();
  const addBlock = (key: Place | Sheet, title: string) =>
    blocks.set(key, { title, visitors: new Set(), actions: new Map() });
  for (const place of places) {
    addBlock(place, place.name);
    for (const sheet of place.sheets ?? []) addBlock(sheet, `${place.name}: ${sheet.name}`);
  }
  return {
    add(key: Place | Sheet, role: Role, names: readonly string[]) {
      const block = blocks.get(key);
      block?.visitors.add(role);
      for (const name of names) {
        const action = block?.actions.get(name) ?? { roles: new Set(), needs: [] };
        block?.actions.set(name, action);
        action.roles.add(role);
      }
    },
    /** What is left to the owner without one right. */
    without(key: Place | Sheet, permission: PermissionKey, left: readonly string[]) {
      for (const [name, { needs }] of blocks.get(key)?.actions ?? []) {
        if (!left.includes(name)) needs.push(permission);
      }
    },
    toString: () => [LEGEND, ...[...blocks.values()].map(write)].join('\n'),
  };
}

function write({ title, visitors, actions }: Block) {
  const lines = [...actions]
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .map(([name, { roles, needs }]) => {
      const rights = needs.length > 0 ? `  ← ${needs.join(', ')}` : '';
      return `${columns(roles)}  ${name}${rights}`;
    });
  return [`${columns(visitors)}  # ${title}`, ...lines, ''].join('\n');
}

const columns = (roles: ReadonlySet<Role>) =>
  ROLES.map((role) => (roles.has(role) ? role : ' '.repeat(role.length))).join(' ');
