/*
 * Sells gift cards and reloads an existing one by driving the app's own hooks, without a visible
 * page. Both desks ask for the same sum and hand `once` a `press` and a `problem`; `press` enters
 * the load, waits until the hook is no longer busy, and calls `done` only if the settled screen
 * shows success.
 */
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { useGiftCardBalance } from '@/domain/guests/gift-cards/giftCardQueries';
import { useGiftCardActions } from '@/features/loyalty/gift-cards/useGiftCardActions';
import { useIssueGiftCardForm } from '@/features/loyalty/gift-cards/useIssueGiftCardForm';
import { openScreen } from '../openScreen';
import { type Ask, type Desk, ON_CARDS, WHOSE_CARD } from './Desk';
import { once } from './once';

const LOAD = 20_000;
const ask: Ask = { from: 'card', sum: LOAD, method: ON_CARDS };

/** By which people understand that the reload before is there, and that they need no other. */
const IS_LOADED = /quedó sin respuesta, sí entró/;

export async function openIssueDesk(): Promise<Desk> {
  return once(ask, false, (done) => {
    const screen = openScreen(useIssueGiftCardForm);
    return {
      async press() {
        const { found, takeFound } = await screen.now();
        // Nobody else issues cards here.
        if (found) await screen.after(takeFound);
        else {
          await screen.after((form) => form.change({ balance: String(LOAD) }));
          await screen.after((form) => form.submit());
          await screen.until(({ isIssuing }) => !isIssuing);
        }
        // Read after either path, so a card that was taken over counts like a newly issued one.
        const { issued } = await screen.settled();
        if (issued) done();
        return issued !== null;
      },
      async problem() {
        const { found, error } = await screen.settled();
        // A found card goes before any error, and the next press then takes it instead of
        // submitting again.
        return found ? WHOSE_CARD : error;
      },
    };
  });
}

export async function openReloadDesk(): Promise<Desk> {
  const lookup = openScreen(() => useGiftCardBalance(SAMPLE_CARDS.small));
  // Undefined means still loading; an empty answer ends the wait too and is refused below.
  const { data: shown } = await lookup.until(({ data }) => data !== undefined);
  if (!shown) throw new Error('There is no such card');
  return once(ask, false, (done) => {
    const screen = openScreen(() => {
      // `shown` fills in while this screen's own query has no data yet, so the actions have a card
      // from the start.
      const { data: card = shown, refetch } = useGiftCardBalance(SAMPLE_CARDS.small);
      return useGiftCardActions(card, refetch);
    });
    return {
      async press() {
        await screen.after((card) => card.setAmount(String(LOAD)));
        await screen.after((card) => card.reload());
        await screen.until(({ isBusy }) => !isBusy);
        const { amount, error } = await screen.settled();
        // An emptied amount field means success. If it still holds "20000", the load counts only
        // when the message says that the earlier reload went through.
        const isLoaded = amount === '' || IS_LOADED.test(error ?? '');
        if (isLoaded) done();
        return isLoaded;
      },
      problem: async () => (await screen.settled()).error,
    };
  });
}
