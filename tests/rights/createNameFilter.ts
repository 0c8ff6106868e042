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
  const known = [...names].sort((a, b) => b.length - a.length).map(escapePattern);
  const data = new RegExp(`((?<!\\p{L})(${known.join('|')})(?!\\p{L})|[$\\d]).*`, 'su');
  return (name: string) => name.replace(data, DATA);
}

const escapePattern = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
