/*
 * Plays the issuing, finding and reloading of gift cards through their sheets, against a demo
 * service whose state the tests read and change. Switches make that service lose a request, lose
 * an answer or take long; the tests then count its cards, compare balances and look at what the
 * closing of the till will say. What matters is that money paid once is on a card once, also after
 * people press again or close the sheet. A new shift starts before each test and ends after it.
 */
import '#tests/rights/OnePage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { PhoneFrame } from '#tests/PhoneFrame';
import { Frame, openRoute } from '#tests/rights/OnePage';
import { startTestShift } from '#tests/startTestShift';
import { stumbleAfter } from '#tests/stumbleAfter';
import { queryClient } from '@/core/cache/queryClient';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { loadedOntoCards } from '@/domain/till/closingNotes';
import { keyValueStore } from '@/platform/keyValueStore';
import { randomIds } from '@/platform/randomId';
import { GiftCardLookupSheet } from './GiftCardLookupSheet';
import { IssueGiftCardSheet } from './IssueGiftCardSheet';

// Failures are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let opened = 0;
// The counter is not set back between tests, so no two forms of this run share an id.
jest.spyOn(randomIds, 'create').mockImplementation(() => `form ${++opened}`);

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Waits until the button is enabled, as a press on a disabled one would do nothing and the test
 * would go on as if it had.
 */
const press = async (name: string) => {
  await waitFor(() => expect(screen.getByRole('button', { name })).toBeEnabled());
  fireEvent.press(screen.getByRole('button', { name }));
};
const open = (sheet: 'issue' | 'lookup') =>
  render(
    <PhoneFrame>
      {sheet === 'issue' ? (
        <IssueGiftCardSheet onClose={() => undefined} />
      ) : (
        <GiftCardLookupSheet onClose={() => undefined} />
      )}
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );

/**
 * With a lost answer the service has done the write and only the news is missing; with a lost
 * request nothing was done. The sheet can't tell the two apart.
 */
const stumble = (path: string, lose: 'request' | 'answer' = 'answer') =>
  stumbleAfter(shift.demo.switches, { method: 'POST', path, isDone: lose === 'answer' });

const cards = () => [...shift.demo.state.giftCards.values()];
const cardOf = (code: string) => cards().find((card) => card.code === code);
/**
 * The service keeps amounts as text such as '30000.00', so they are compared as numbers.
 */
const issuedFor = (balance: number) =>
  cards().filter(({ initialBalance }) => Number(initialBalance) === balance);

async function issue(balance: string) {
  open('issue');
  fireEvent.changeText(screen.getByLabelText('Saldo inicial'), balance);
  await press('Emitir');
}

/** What the next closing will say. */
const loadedSoFar = () => loadedOntoCards.take({ id: SAMPLE_TILL, locationId: BRANCHES.center });

test('a card that was paid is issued once, whatever the service answers, and its code is found', async () => {
  // The first press issues the card and loses the answer. The later ones must find that card: four
  // presses for 27000 leave one.
  stumble('gift-cards');
  await issue('27000');
  await screen.findByText(/^No se sabe si la tarjeta se emitió\. Si ya la pagaron, no la cobres/);
  await press('Emitir');
  await screen.findByText(/^No se sabe si la tarjeta se emitió/);
  // People close the sheet and come back.
  screen.unmount();
  shift.demo.switches.clear();
  await issue('27000');
  await screen.findByText('Ya hay una tarjeta nueva de $27.000');
  // They may leave that question open, too.
  screen.unmount();
  // Closing the sheet settled nothing, so the same question comes again. It ends when somebody
  // answers it.
  await issue('27000');
  await screen.findByText('Ya hay una tarjeta nueva de $27.000');
  const [{ code } = { code: '' }] = issuedFor(27_000);
  await press('Sí, es esta');
  expect(await screen.findByText(code)).toBeVisible();
  expect(issuedFor(27_000)).toHaveLength(1);

  // A family buys two that are alike.
  await press('Emitir otra');
  fireEvent.changeText(screen.getByLabelText('Saldo inicial'), '27000');
  await press('Emitir');
  await screen.findByText('Gift card emitida');
  expect(issuedFor(27_000)).toHaveLength(2);
  // Twice 27000: the found card counted when it was accepted, the second one when it was issued.
  // The presses without an answer added nothing.
  expect(loadedSoFar()).toBe(54_000);
});

test('whoever issues a card where no till takes it reads how that changes, and may go on', async () => {
  open('issue');
  await waitFor(() => expect(shift.takeCalls()).toContain('GET pos-payment-methods'));
  // Before all reads are in, the notice would be missing for want of data, and the next check
  // would prove nothing.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  expect(screen.queryByText(/no cobra con gift card/) === null).toBe(true);
  screen.unmount();

  for (const method of shift.demo.state.branchPaymentMethods.values()) {
    if (method.posPaymentMethodId === paymentMethodId('Gift card')) method.isEnabled = false;
  }
  // Drops the payment methods read above, so that the sheet reads the changed ones.
  queryClient.clear();
  await issue('26000');
  // The notice doesn't keep the card from being issued.
  await screen.findByText('Gift card emitida');
  await press('Emitir otra');
  expect(await screen.findByText(/no cobra con gift card/)).toBeVisible();
  expect(screen.getByText(/Métodos de pago/)).toBeVisible();
});

test('whoever closes the sheet over a slow answer is not given that card for the next customer', async () => {
  shift.demo.switches.add({ method: 'POST', path: 'gift-cards', delayMs: 3000 });
  await issue('28000');
  // The sheet is closed once the request has left, so the card of 28000 gets issued with nobody
  // there to read its code.
  await waitFor(() => expect(shift.takeCalls()).toContain('POST gift-cards'));
  screen.unmount();
  await issue('29000');
  // The sheet asks about the card of 28000 although 29000 was typed: what was left open comes
  // first.
  await screen.findByText('Ya hay una tarjeta nueva de $28.000');
  await press('No, emitir otra');
  await screen.findByText('Gift card emitida');
  // Arrays must match in length here, so this wants exactly one card of each amount.
  expect([issuedFor(28_000), issuedFor(29_000)]).toMatchObject([[{}], [{}]]);
});

test("a colleague's card that is alike is left to its customer", async () => {
  // The request is lost, so this sheet has issued nothing. The only new card of 30000 will be the
  // colleague's.
  stumble('gift-cards', 'request');
  await issue('30000');
  await screen.findByText(/^No se sabe si la tarjeta se emitió/);
  shift.demo.switches.clear();
  const [sample] = cards();
  if (!sample) throw new Error('There are no cards.');
  const theirs = { id: 'theirs', code: 'KOVA-AAAA-BBBB-CCCC', expiresAt: null };
  const balance = '30000.00';
  // Alike in amount and new to the sheet, this card looks just like one that the lost request
  // could have left behind.
  shift.demo.state.giftCards.set('theirs', {
    ...sample,
    ...theirs,
    balance,
    initialBalance: balance,
  });
  await press('Emitir');
  await press('No, emitir otra');
  await screen.findByText('Gift card emitida');
  expect(screen.queryByText(theirs.code)).toBeNull();
  // The colleague's and the one issued after the refusal.
  expect(issuedFor(30_000)).toHaveLength(2);
});

async function openCard(code: string) {
  open('lookup');
  fireEvent.changeText(screen.getByLabelText('Código'), code);
  await press('Buscar');
  await screen.findByLabelText('Recargar (CLP)');
}

// Both cases end alike: 2300 on the card and one reload of 5000 make 7300, whether the first press
// got through or not.
test.each([
  ['answer', '7300.00'],
  ['request', '7300.00'],
] as const)('a reload whose %s was lost is on the card once', async (lost, balance) => {
  const code = SAMPLE_CARDS.small;
  const before = loadedSoFar();
  await openCard(code);
  expect(screen.getByText(/acordate de cobrar la recarga por caja/)).toBeVisible();
  fireEvent.changeText(screen.getByLabelText('Recargar (CLP)'), '5000');
  stumble('gift-cards/*/reload', lost);
  await press('Recargar');
  await screen.findByText(/^No se sabe si la recarga entró\. Si ya la pagaron, no la cobres/);
  await press('Recargar');
  await screen.findByText(/^No se sabe si la recarga entró/);
  shift.demo.switches.clear();
  await press('Recargar');
  // The field is emptied last, after the amount was noted for the closing, so both figures below
  // are final by then.
  await waitFor(() => expect(screen.getByLabelText('Recargar (CLP)')).toHaveDisplayValue(''));
  expect(cardOf(code)?.balance).toBe(balance);
  expect(loadedSoFar()).toBe(before + 5000);
  expect(screen.queryByText(/^No se sabe/)).toBeNull();
});

test('whoever opens the card again hears of a reload that is in, before the next one', async () => {
  const code = SAMPLE_CARDS.small;
  await openCard(code);
  fireEvent.changeText(screen.getByLabelText('Recargar (CLP)'), '5000');
  stumble('gift-cards/*/reload');
  await press('Recargar');
  await screen.findByText(/^No se sabe si la recarga entró/);
  // Other apps may read what the device keeps of it.
  const kept = await keyValueStore.getItem('kova-unheard-writes');
  // Shows that something was kept at all, without which the next check would say little.
  expect(kept).toMatch(/"reload /);
  expect(kept).not.toContain(code);
  screen.unmount();
  shift.demo.switches.clear();
  await openCard(code);
  fireEvent.changeText(screen.getByLabelText('Recargar (CLP)'), '5000');
  await press('Recargar');
  await screen.findByText(/^La recarga anterior de \$5\.000, que quedó sin respuesta, sí entró/);
  // This press only brought the news of the first reload: still 2300 + 5000. The next one adds
  // another 5000 and makes 12300.
  expect(cardOf(code)?.balance).toBe('7300.00');
  await press('Recargar');
  await waitFor(() => expect(cardOf(code)?.balance).toBe('12300.00'));
});

test('a card pays on its last evening also where the device believes that it is over', async () => {
  const HOUR_MS = 3_600_000;
  // Say the device reads 20:00: the card ended at 19:30, but the service is set to 19:00 and still
  // takes it. The sheet must go by the service.
  Object.assign(cardOf(SAMPLE_CARDS.full) ?? {}, {
    expiresAt: new Date(Date.now() - HOUR_MS / 2).toISOString(),
  });
  shift.demo.clock.set(new Date(Date.now() - HOUR_MS));
  open('lookup');
  fireEvent.changeText(screen.getByLabelText('Código'), SAMPLE_CARDS.full);
  await press('Buscar');
  expect(await screen.findByText('Activa')).toBeVisible();
  expect(screen.getByRole('button', { name: /Recargar/ })).toBeVisible();
});

test('people who take gift cards and issue none read no code that they could pay with', async () => {
  setPermissionEnforcement(true);
  await shift.handOver('caja@boldo.test');
  // The list and the page of one card both have to hide the code but for its last four characters.
  for (const path of ['', `/${cardOf(SAMPLE_CARDS.full)?.id}`]) {
    const Page = openRoute(`/loyalty/gift-cards${path}`);
    render(
      <Frame>
        <Page />
      </Frame>,
      { wrapper: shift.wrapper },
    );
    await screen.findByText('•••• 5E6F');
    expect(screen.queryByText(SAMPLE_CARDS.full)).toBeNull();
    screen.unmount();
  }
  setPermissionEnforcement(false);
});
