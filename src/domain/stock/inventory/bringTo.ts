import type { QueryClient } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { inventoryKeys } from '@/core/cache/queryKeys';
import { readNow } from '@/core/cache/readNow';
import { readStockNow, refresh } from '@/core/cache/refresh';
import { mayBeDone } from '@/core/errors/failedWrite';
import { unseenFailure } from '@/core/errors/unseenFailure';
import { toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { formatQuantity, withUnit } from '@/core/text/quantity';
import { lookLater } from '@/core/writes/lookLater';
import { isUnheard } from '@/core/writes/unanswered';
import { itemPath, itemQuery } from './inventoryQueries';
import { type BookedCount, type CountJudgement, judgeCount } from './judgeCount';
import { latestMovements, moveOnce, stockTarget } from './moveOnce';
import type { InventoryItem, InventoryMovement } from './types';

/** By then others who count the same shelf have put their part right. */
const AT_REST_AFTER_MS = 2000;
const MOST_CORRECTIONS = 4;

type Count = {
  /** What lies on the shelf at this moment, as a decimal text. */
  counted: string;
  notes?: string;
  /** The same for every attempt at one count. */
  attempt?: string;
};

/** Brings the stock of an item to what was counted. */
export async function bringTo(
  client: QueryClient,
  id: string,
  { counted, notes, attempt }: Count,
): Promise<void> {
  const hasStraggler = isUnheard(stockTarget(id), attempt);
  // The till sells on while people count, so the difference is taken from the stock of this moment.
  const item = await readNow(client, itemQuery(id)).catch((error) => {
    // Pressed again in an outage, it may be booked already.
    throw hasStraggler ? unseenFailure(error) : error;
  });
  const json = {
    delta: toDecimal(counted).minus(item.quantityOnHand).toFixed(),
    type: 'INITIAL_COUNT',
    notes,
  } as const;
  const answer = await moveOnce(id, { ...json, attempt, isChecked: true }, (patience) =>
    apiClient.post(itemPath(id, 'adjust'), { json, ...patience }).json<InventoryItem>(),
  );
  const count = bookedCount({ counted, delta: json.delta }, answer);
  let isRight = count.left.equals(counted);
  // The count is booked. Reported as failed it would be repeated, which takes back what was sold since.
  if (!isRight) isRight = Boolean(await putRight(id, count).catch(() => null));
  if (!isRight) return void tellWrong(item, count);

  void lookLater(
    stockTarget(id),
    async () => {
      const judgement = await putRight(id, count).catch(() => null);
      if (!judgement?.isOvertaken && count.corrections.length === 0) return null;
      refresh(client, inventoryKeys.all);
      readStockNow(client);
      const latest = await apiClient.get(itemPath(id)).json<InventoryItem>();
      return () => tellOfOthers(latest, count, judgement);
    },
    { restMs: AT_REST_AFTER_MS, hasStraggler },
  );
}

/** Its answer is the item, or the movement that it left behind when that was lost. */
function bookedCount(
  sent: Pick<BookedCount, 'counted' | 'delta'>,
  answer: InventoryItem | InventoryMovement,
): BookedCount {
  const { quantityOnHand, balanceAfter, delta }: Partial<InventoryItem & InventoryMovement> =
    answer ?? {};
  return {
    counted: sent.counted,
    delta: delta ?? sent.delta,
    left: toDecimal(quantityOnHand || balanceAfter || sent.counted),
    corrections: [],
  };
}

/** Until the shelf holds what this count says, or somebody else's is seen to hold. */
async function putRight(id: string, count: BookedCount): Promise<CountJudgement | null> {
  for (let round = 0; round <= MOST_CORRECTIONS; round += 1) {
    const judgement = judgeCount(await latestMovements(id), count);
    if (!judgement || judgement.isOvertaken || judgement.due.isZero()) return judgement;
    const delta = judgement.due.toFixed();
    count.corrections.push(delta);
    await apiClient
      .post(itemPath(id, 'adjust'), { json: { delta, type: 'INITIAL_COUNT' } })
      .catch((error) => {
        // Whether it was booked, and how often, the movements tell.
        if (!mayBeDone(error)) throw error;
      });
  }
  return null;
}

const tellWrong = ({ name, unit }: InventoryItem, { counted, left }: BookedCount) =>
  addToast({
    title: 'El stock no quedó en lo que contaste',
    description: `${name}: contaste ${formatQuantity(counted)} y quedó en ${withUnit(left.toFixed(), unit)}. Si no es por una venta de este momento, contalo de nuevo.`,
    color: 'warning',
    timeout: 0,
  });

function tellOfOthers(
  { name, unit, quantityOnHand }: InventoryItem,
  { counted }: BookedCount,
  judgement: CountJudgement | null,
) {
  const now = `ahora hay ${withUnit(quantityOnHand, unit)}`;
  const count = `${name}: contaste ${formatQuantity(counted)}`;
  addToast({
    ...(judgement?.isOvertaken
      ? {
          title: 'Otra persona guardó un conteo después del tuyo',
          description: `${count}. Vale el último, y ${now}.`,
        }
      : {
          title: judgement?.isRepeated
            ? 'La conexión falló y el conteo se envió dos veces'
            : 'Otra persona guardó un conteo a la vez',
          description: `${count}, y ${now}.`,
        }),
    color: 'warning',
    timeout: 0,
  });
}
