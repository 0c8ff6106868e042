import { memberId, SAMPLE_PEOPLE } from '#demo/seed/people';
import { queryClient } from '@/core/cache/queryClient';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import type { OfflineSale } from '@/domain/sales/offline-queue/decisions/offlineSales';
import { getOfflineSales } from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import { useOfflineSales } from '@/domain/sales/offline-queue/decisions/useOfflineSales';
import { useTenderChoice } from '@/domain/sales/payments/useTenderChoice';
import { useReader } from '@/features/alerts/useReader';
import { useWaysOn } from '@/features/alerts/useWaysOn';
import { useLayers } from '@/ui/overlay/layers';
import { type OpenScreen, openScreen } from '../sweep/openScreen';
import { OWNER } from './people';

function useSheet() {
  const queue = useOfflineSales();
  const reader = useReader();
  const { methods } = useTenderChoice('cart');
  const products = useAllProducts({ isActive: true }).data?.items;
  return { queue, reader, methods, products, ways: useWaysOn(queue, reader) };
}
type Sheet = ReturnType<typeof useSheet>;

let sheet: OpenScreen<Sheet> | undefined;

/**
 * What somebody does with the list of unsent sales in front of them: sends what goes, then presses what the
 * first sale offers, and answers whatever that asks. Answers the words of the button, or none.
 */
export async function workOnUnsent(): Promise<string> {
  sheet ??= openScreen(useSheet);
  // Nothing of the last person's rights is left.
  await queryClient.resetQueries();
  const isRead = ({ methods }: Sheet) => methods.length > 0 && queryClient.isFetching() === 0;
  const { queue } = await sheet.until(isRead);
  await queue.retryAll();
  // A busy machine draws later than the queue knows.
  const isDrawn = ({ queue: { sales, isBusy } }: Sheet) =>
    !isBusy && sales.every((sale, place) => sale === getOfflineSales()[place]);
  const { ways, queue: left } = await sheet.until((view) => isRead(view) && isDrawn(view));
  const [sale] = left.sales;
  const way = sale && ways.wayOn([sale]);
  if (sale?.status === 'failed' && !way) await left.retry([sale]);
  if (!way) return '';
  way.press();
  await answerQuestions(sheet);
  return way.title;
}

async function answerQuestions(screen: OpenScreen<Sheet>) {
  for (let isAsked = true; isAsked; ) {
    const { ways, methods, products, queue } = await screen.settled();
    const { approval, withoutTender, chooseTender, withoutDish, chooseDish } = ways;
    const question = useLayers.getState().layers.find(({ isLeaving }) => !isLeaving);
    const [method] = methods.filter(({ type }) => type !== 'CASH');
    const product = products?.find(({ name }) => name === 'Cazuela de vacuno');
    const offeredIds = methods.map(({ id }) => id);
    isAsked = true;
    if (question) answerYes(question.node);
    else if (approval) await approval.onSubmit(PIN, memberId(OWNER));
    else if (withoutTender && method) chooseTender(withoutTender, method, offeredIds);
    else if (withoutDish && product)
      chooseDish(withoutDish, refusedLineOf(withoutDish[0]), product);
    else isAsked = queue.isBusy || ways.isAtWork;
  }
}

/** The card names the dish, unless it ran out. People know that, and here it is the first. */
const refusedLineOf = ({ lines, error }: OfflineSale) =>
  Math.max(
    0,
    lines.findIndex(({ name }) => name && error?.includes(name)),
  );

/** Nobody draws the dialog, which knows what follows. */
const answerYes = (dialog: unknown) =>
  (dialog as { props: { onAnswer: (isSure: boolean) => void } }).props.onAnswer(true);

const PIN =
  SAMPLE_PEOPLE.find(({ email }) => email === OWNER)?.places.find(({ pin }) => pin)?.pin ?? '';
