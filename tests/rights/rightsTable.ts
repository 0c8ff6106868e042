/*
 * Gathers which role finds which name in each place, and on which rights it hangs, then writes
 * that as text for a snapshot. Blocks are keyed by the place and sheet objects themselves, so
 * callers must pass back the very objects they created the table with.
 */
import type { Place, Sheet } from './Place';

/**
 * Also the order of the columns.
 */
const ROLES = ['owner', 'manager', 'cashier', 'waiter', 'cook'] as const;
export type Role = (typeof ROLES)[number];

type Row = { roles: Set<Role>; rights: Set<string> };
type Block = { title: string; rows: Map<string, Row> };

/** Who finds what, place by place. */
export function createRightsTable(places: readonly Place[]) {
  const blocks = new Map<Place | Sheet, Block>();
  for (const place of places) {
    blocks.set(place, { title: place.name, rows: new Map() });
    for (const sheet of place.sheets ?? []) {
      blocks.set(sheet, { title: `${place.name}: ${sheet.name}`, rows: new Map() });
    }
  }
  function rowOf(key: Place | Sheet, name: string) {
    const rows = blocks.get(key)?.rows;
    // For an unknown key the row is made but kept nowhere, so what is added to it is lost.
    const row = rows?.get(name) ?? { roles: new Set(), rights: new Set() };
    rows?.set(name, row);
    return row;
  }
  return {
    found(key: Place | Sheet, role: Role, names: Iterable<string>) {
      for (const name of names) rowOf(key, name).roles.add(role);
    },
    /** "no …" stands for the lack of a right. */
    hangsOn(key: Place | Sheet, right: string, names: Iterable<string>) {
      for (const name of names) rowOf(key, name).rights.add(right);
    },
    toString: () => [...blocks.values()].map(write).join('\n\n'),
  };
}

/** Enough to find it by. */
const LONGEST = 80;

const isText = (name: string) => name.startsWith('“');

function write({ title, rows }: Block) {
  const own = [...rows.values()].filter(({ roles }) => roles.has('owner'));
  const [first] = own;
  // Rights that every row of the owner needs move to the title. With rows needing A and B, and A
  // alone, the title shows A and only the first row still shows B.
  const ofAll = [...(first?.rights ?? [])].filter((right) =>
    own.every((row) => row.rights.has(right)),
  );
  const lines = [...rows]
    .sort(([a], [b]) => (a < b ? -1 : 1))
    .flatMap(([name, { roles, rights }]) => {
      const needs = [...rights].filter((right) => !ofAll.includes(right));
      // Most of what is only read is there for everybody.
      if (isText(name) && needs.length === 0) return [];
      // Absent roles leave blanks of equal width, so a row for the waiter alone begins with 22
      // spaces.
      const columns = ROLES.map((role) => (roles.has(role) ? role : ' '.repeat(role.length)));
      const shown = name.length > LONGEST ? `${name.slice(0, LONGEST)} …` : name;
      return [`${columns.join(' ')}  ${shown}${arrow(needs)}`];
    });
  return [`# ${title}${arrow(ofAll)}`, ...lines].join('\n');
}

const arrow = (rights: readonly string[]) => (rights.length > 0 ? `  ← ${rights.join(', ')}` : '');
