import type { State } from '#demo/state';

/** Stands for a name, a sum or a time of the sample restaurant. */
const DATA = '…';

const NAMED = /name|code|label|title|number/i;

/** Leaves "Editar …" of "Editar Barros Luco": which dishes there are is no matter of rights. */
export function createNameFilter(state: State) {
  const names = new Set<string>();
  const collect = (value: unknown, key = '') => {
    if (typeof value === 'string' && NAMED.test(key) && value.length > 1) names.add(value);
    if (value instanceof Map) for (const record of value.values()) collect(record);
    else if (value && typeof value === 'object') {
      for (const [inner, part] of Object.entries(value)) collect(part, inner);
    }
  };
  collect(state);
  const patterns = [...names].sort((a, b) => b.length - a.length).map(escapePattern);
  // Whether something is a minute old by now depends on the machine.
  const data = new RegExp(
    `((?<!\\p{L})(${patterns.join('|')})(?!\\p{L})|^[Rr]ecién$|^[Hh]ace (?=\\d)|[$\\d]).*`,
    'su',
  );
  const filtered = new Map<string, string>();
  return (name: string) => {
    const known = filtered.get(name) ?? name.replace(data, DATA);
    filtered.set(name, known);
    return known;
  };
}

const escapePattern = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
