import { tableName } from '@/domain/room/tables/joinedTables';
import type { DiningTable } from '@/domain/room/tables/types';
import { showDialog } from '@/ui';

/** Guests who ordered by the table's code, or have paid, may be the party itself, or gone. */
export const askWhoSits = (table: DiningTable, customerName: string) =>
  showDialog({
    title: `La mesa ${tableName(table)} figura ocupada`,
    message: `Si ahí están los de ${customerName}, o ya no hay nadie, sentalos igual. Si hay otra gente, elegí otra mesa: compartirían la cuenta.`,
    confirmLabel: 'Sentar igual',
    cancelLabel: 'Elegir otra mesa',
  });
