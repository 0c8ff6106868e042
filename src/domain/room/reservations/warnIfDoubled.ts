import { addToast } from '@/core/notices/addToast';
import { holdsFields } from '@/core/writes/holdsFields';

type Creation<Row> = {
  made: Row;
  /** What was listed before. */
  known: readonly Row[];
  /** What is listed now. */
  read: () => Promise<readonly Row[]>;
  input: object;
  warning: { title: string; description: string };
};

/**
 * A system that loses its line sends some requests again by itself, and the server keeps both guests.
 * People decide which of the two goes.
 */
export async function warnIfDoubled<Row extends { id: string }>({
  made,
  known,
  read,
  input,
  warning,
}: Creation<Row>) {
  const listed = await read().catch(() => []);
  const ids = new Set([made, ...known].map(({ id }) => id));
  const isDoubled = listed.some((row) => !ids.has(row.id) && holdsFields(row, input));
  if (isDoubled) addToast({ ...warning, color: 'warning' });
}
