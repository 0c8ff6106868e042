/*
 * Checks that an allergy noted on a table's account reaches the queued sale when more dishes are
 * added without a network. The same steps run through both hooks: everything about the table is
 * loaded online, the cart is filled, the line is cut, and only then is the order saved.
 */
import '#tests/rights/OnePage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { orderAt } from '#demo/seed/staff';
import { addLine, cart, queued, setLine, shift } from '#tests/checkoutShift';
import { queryClient } from '@/core/cache/queryClient';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import { openOrdersQuery, tablesQuery } from '@/domain/room/tables/tableQueries';
import { usePosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { useSaveOrder } from '@/features/checkout/save/useSaveOrder';
import { useTerminalPageState } from './useTerminalPageState';

const ignore = () => undefined;

/**
 * No order to recover and a closed cart: the page starts plain, and the account is attached by the
 * test itself.
 */
const useRound = () => useTerminalPageState({ recoverOrderId: undefined, opensCart: false });

function useTab() {
  const checkout = usePosCheckout();
  const print = async () => undefined;
  return useSaveOrder({
    checkout,
    settings: undefined,
    print,
    onPickup: ignore,
    onDone: ignore,
    onClose: ignore,
  });
}

/** Two ways to add to the account of a table. */
const WAYS = {
  'a round': () => {
    const { confirmRound } = useRound();
    return confirmRound;
  },
  'an order of its own': () => {
    const { saveTab } = useTab();
    return saveTab;
  },
};

it.each(['a round', 'an order of its own'] as const)(
  'what guests with an allergy add without a network tells it to cooks: %s',
  async (way) => {
    const notes = 'Alergia al maní';
    // The note is written onto the order before the reads below, the last ones made with a
    // network.
    const { id, tableId } = Object.assign(orderAt(shift.demo, 'T5', [['Espresso', 1]]), { notes });
    // Fills the query cache with tables and open orders while that is possible; offline, what is
    // known of the table's guests can only come from what was loaded earlier.
    await queryClient.fetchQuery(tablesQuery(BRANCHES.center));
    await queryClient.fetchQuery(openOrdersQuery(BRANCHES.center));
    const account = await fetchOrderById(id);
    const { result } = renderHook(WAYS[way], { wrapper: shift.wrapper });
    act(() => {
      // Only a round is bound to the account. An order of its own shares nothing with it but the
      // table, so the note has to be found through that.
      if (way === 'a round') cart().attachToOrder(account);
      cart().setTable(tableId, 'T5');
    });
    addLine('Espresso', '1990.00');
    act(() => setLine(false));
    // result.current is read at the moment of the call, so it is the callback of the latest
    // render, which knows the cart and the lost line.
    await act(() => result.current());
    // toMatchObject also compares the length of an array, so exactly one sale may be waiting.
    await waitFor(async () => expect(await queued()).toMatchObject([{ order: { notes } }]));
  },
);
