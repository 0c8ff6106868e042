import type { PagedList } from '@/core/cache/pagedList';
import type { CreatePosOrderDto } from '@/domain/orders/types';
import { readList, type SendRequest } from './serverRecords';

type Table = { id: string; mergedIntoTableId?: string | null };

/** The latest come first. */
const FILTERS = ['open=true&limit=100', 'status=COMPLETED&limit=10'];

/**
 * What is open at the table of an order and at those joined to it, and what was paid there of late. `tableId` is the
 * table that its own one was joined to, if any.
 */
export async function accountsAt<Account>(
  request: SendRequest,
  { tableId = '', locationId }: Pick<CreatePosOrderDto, 'tableId' | 'locationId'>,
): Promise<{ tableId: string; accounts: Account[] }> {
  const tables = await readList<Table>(request, 'dining-tables');
  const mainId = tables.find(({ id }) => id === tableId)?.mergedIntoTableId ?? tableId;
  const joined = tables.filter(({ mergedIntoTableId }) => mergedIntoTableId === mainId);
  const branch = locationId && { locationId };
  const accounts: Account[] = [];
  for (const id of new Set([mainId, tableId, ...joined.map((table) => table.id)])) {
    const place = new URLSearchParams({ tableId: id, ...branch });
    for (const filter of FILTERS) {
      const listed = await request(`pos-orders?${filter}&${place}`, 'GET');
      accounts.push(...(listed as PagedList<Account>).items);
    }
  }
  return { tableId: mainId, accounts };
}
