import { useTables } from '@/domain/room/tables/tableQueries';

/** Without a table the service refuses each time of each day, and blames the hour. */
export function useMissingTables(): string | undefined {
  const { data: tables } = useTables();
  const isKnown = tables?.every(({ isActive }) => !isActive);
  return isKnown ? 'Todavía no hay mesas configuradas en esta sucursal.' : undefined;
}
