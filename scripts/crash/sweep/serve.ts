/*
 * Plays one customer from an empty demo to a list of problems. serve() sets up the service, a
 * device folder and a common clock, and clears them away whatever happens; work() does the rest.
 * It fills the cart, arranges up to two faults, and presses until the screen asks for nothing
 * more, while the ledger notes what people believe they have paid. After the first press the
 * case's next step takes place. At the end everything still under way is waited for, and only then
 * are the service's books compared with the ledger.
 */
import { mkdir, mkdtemp, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { tableId } from '#demo/seed/floor';
import type { Demo } from '#demo/startDemo';
import { type AppWindow, createAppWindow } from '../appWindow';
import { disk, signIn, waitForTheEnd } from '../crashShift';
import { keepPace } from '../keepPace';
import { putOffNextDay } from '../sabotage';
import { BOLDO } from '../sampleSales';
import { arrangeTrouble, LATE_LOOK_MS } from './arrangeTrouble';
import { addUp, moneySince, readBooks } from './books';
import { createCashier } from './cashier';
import { WHOSE_CARD } from './desks/Desk';
import { FAULTS, type FaultName, type NextStep, type Trouble } from './faults';
import { findDifferences } from './findDifferences';
import { findOnPaper } from './findOnPaper';
import { startLedger } from './ledger';
import { isMeanwhile, letTimePass, type Meanwhile } from './meanwhile';
import { nextPersonOf } from './nextPeople';
import { WAYS, type Way, type WayName } from './ways';
import type { Seen } from './workAtDesk';

export type Case = {
  way: WayName;
  /** The request that goes wrong, by its place among its like: "POST pos-orders 1". */
  call?: string;
  fault?: FaultName;
  /** A second fault, at one of the requests that follow and that it can meet: 1 for the next. */
  second?: { fault: FaultName; place: number };
  next?: NextStep;
  /** The service's payments don't tell which device they are from. */
  isNameless?: true;
  /** It answers a repeated payment as one that is not pending any more. */
  isBlunt?: true;
};

export type Outcome = {
  /**
   * Empty when the sale came to its end and device, kitchen papers and books all agree.
   */
  problems: string[];
  /** What the service was asked for, each in the words of a case. */
  calls: string[];
  /** What the screen asked for and said, press by press. */
  story: string[];
};

/**
 * So many presses at most. If the screen still asks after the last, the case counts as one that
 * never ends.
 */
const PATIENCE = 8;

/** One customer, what goes wrong, and what the cashier does then. */
export async function serve(demo: Demo, customer: Case): Promise<Outcome> {
  demo.reset();
  // Both settings are written for each case, so none is left over from the customer before.
  demo.settings.paymentsNameTheirOfflineId = !customer.isNameless;
  demo.settings.repeatedPaymentsAreNotPending = customer.isBlunt === true;
  const desk = await mkdtemp(join(disk, 'kova-sweep-'));
  // The device gets a folder within the desk's, because its papers are written one level up. They
  // go away with the desk.
  const folder = join(desk, 'device');
  await mkdir(folder);
  const clockSince = Date.now();
  const window = createAppWindow({ folder, apiUrl: demo.apiUrl, clockSince });
  // The window and the demo count from the same moment.
  const stopClock = keepPace(demo, clockSince);
  try {
    return await work(demo, window, customer, folder);
  } finally {
    stopClock();
    // The window is closed before the folder that it works in is deleted.
    await window.close();
    await rm(desk, { recursive: true, force: true });
  }
}

async function work(
  demo: Demo,
  window: AppWindow,
  customer: Case,
  folder: string,
): Promise<Outcome> {
  // They come out by themselves, also after the next customer has begun.
  const { settings } = demo.state.branches.get(BOLDO.locationId) ?? {};
  Object.assign(settings ?? {}, { autoprintReceiptOnPayment: false });
  putOffNextDay(demo);
  const way: Way = WAYS[customer.way];
  const trouble: Trouble = customer.fault ? FAULTS[customer.fault] : {};
  const secondTrouble: Trouble = customer.second ? FAULTS[customer.second.fault] : {};
  // Preparations come before the books are first read, so what they add isn't taken for part of
  // this sale.
  const { round, ...place } = way.prepare?.(demo) ?? {};
  const before = readBooks(demo.state);
  const ledger = startLedger(() => moneySince(before, readBooks(demo.state)));
  const cashier = createCashier(demo, window, way, place, ledger);
  const nextPerson = nextPersonOf(demo, customer.next);
  let stuck: string | null = null;
  let meanwhile: Meanwhile | null = null;
  // The sum stays 0 until the handover, and also when that fails: then nothing is expected in the
  // other till.
  let soldBeside = nextPerson && { tillId: nextPerson.sessionId, sum: 0 };

  await window.signIn(await signIn(demo, BOLDO.email));
  await window.chooseBranch(BOLDO.locationId);
  await window.openTill();
  if (way.isPrinted) await window.pairPrinter();
  if (way.dishes) {
    const { dishes, discount, table } = way;
    await window.fillCart({
      name: 'Ana',
      tableId: table ? tableId(table) : null,
      dishes,
      discount,
      round,
    });
  }
  if (trouble.isRepeated || secondTrouble.isRepeated) await window.repeatBrokenRequests();
  let seen = await cashier.goToDesk();
  // The line is cut only once the cart is filled and the desk is reached. It comes back after the
  // last press.
  if (way.isOffline) await cashier.setLine(false);
  const onPaidElsewhere = ledger.payElsewhere;
  // Arranged only now, so signing in, opening the till and filling the cart go undisturbed.
  const first = arrangeTrouble(demo, window, {
    ...trouble,
    meets: (call) => call === customer.call,
    onPaidElsewhere,
  });
  const { calls } = first;
  const second = arrangeTrouble(demo, window, {
    ...secondTrouble,
    meets: meetsSecond(customer, calls),
    onPaidElsewhere,
  });
  const over = () => Promise.all([first.over(), second.over()]);

  const story: string[] = [];
  for (let press = 1; press <= PATIENCE && seen?.ask; press++) {
    const { ask } = seen;
    const answer = await window.press();
    // An app that died answers null, and that is noted too: people were asked for money and heard
    // nothing. A failure of the screen itself is left out.
    if (!answer?.failure) ledger.note(ask, answer);
    const chapter = `${ask.sum} ${ask.method}: ${tellOf(answer)}`.trim();
    // Compared before the chapter is added, or each would match itself. The same sum, tender and
    // words a second time send the cashier back to the desk instead of looking on from there.
    const isRepeated = story.includes(chapter) && answer?.said !== WHOSE_CARD;
    story.push(chapter);
    if (!answer?.isDone) await over();
    if (answer?.isDone) seen = answer;
    else if (!answer || isRepeated) seen = await cashier.goToDesk();
    else seen = await cashier.look(answer.said);
    seen ??= await cashier.goToDesk();
    // The next step happens once: after the second press the story has two chapters, and the loop
    // goes straight on.
    if (story.length > 1) continue;
    if (isMeanwhile(customer.next)) {
      meanwhile = await letTimePass(demo, window, { step: customer.next, folder, way });
      // From the first of these on, the ledger knows that somebody else took money, and the points
      // are no longer compared.
      for (const ask of meanwhile.paid) ledger.payElsewhere(ask);
      cashier.wish.sold = addUp(cashier.wish.sold, meanwhile.sold);
      continue;
    }
    if (nextPerson) {
      // A press that was done has skipped the wait above, so it is made up for before the tablet
      // changes hands.
      await over();
      // A failed handover doesn't end the run: its message is kept as a problem, and the rest is
      // still checked.
      const sum = await cashier.handOver(nextPerson).catch((error: Error) => {
        stuck = error.message;
        return 0;
      });
      soldBeside = { tillId: nextPerson.sessionId, sum };
      seen = await cashier.goToDesk();
    } else if (!answer?.isDone && seen?.ask) {
      seen = (await cashier.take(customer.next)) ?? (await cashier.goToDesk());
    }
  }
  /** A colleague has told the kitchen of those that others have ordered meanwhile. */
  const ownDishes = () =>
    Object.fromEntries(
      Object.entries(cashier.wish.sold).filter(([dish]) => !meanwhile?.sold[dish]),
    );
  // Only an ask of null is a proper end. A screen that is missing or still asks gives the last
  // chapter as the reason.
  const failure = seen?.failure ?? (seen?.ask === null ? null : `it never ends: ${story.at(-1)}`);
  // Attempts still open count as paid only if the screen came to its end.
  if (!failure) ledger.settleAll();

  await cashier.setLine(true);
  await waitForTheEnd(window);
  // Strays are counted before the waiting orders are billed apart, so orders that go out through
  // that aren't among them.
  const strays = meanwhile?.findStrays() ?? [];
  if (meanwhile) await window.billApart();
  // hearOfSale() does more than filter: it may take a payment back out of the ledger, so it has to
  // run before the comparison.
  const unsent = (await waitForTheEnd(window)).filter(({ error }) => !ledger.hearOfSale(error));
  await first.allDone();
  await second.allDone();
  const onPaper = way.isPrinted ? await findOnPaper(window, ownDishes(), meanwhile ?? {}) : [];
  const { sold } = cashier.wish;
  async function compare() {
    // Heard first, because it can change the payments, the doubling and what is owed to cards,
    // which are all read below. The ledger forgets the press's own words here, so a second
    // comparison doesn't count them again.
    ledger.hear((await window.lateNotices()) ?? '');
    // Null leaves the points out of the comparison; otherwise a way without a choice must use
    // none.
    const points = ledger.isPaidElsewhere() ? null : (way.choice?.points ?? 0);
    const owedToCard = ledger.owedToCard();
    const isDoubled = ledger.isDoubled();
    const truth = { before, paid: ledger.paid(), sold, owedToCard, points, isDoubled, soldBeside };
    return findDifferences(readBooks(demo.state), truth, way);
  }
  let differences = await compare();
  if (differences.length > 0 && (trouble.isLate || secondTrouble.isLate)) {
    // On a busy machine, a straggler is done after the request in its place: people hear of it later.
    await wait(LATE_LOOK_MS);
    // The second look replaces the first, so only differences that last are reported.
    differences = await compare();
  }
  return {
    problems: [
      ...[failure, stuck].flatMap((problem) => problem ?? []),
      ...strays,
      ...unsent.map(({ status, error }) => `a sale is ${status}: ${error}`),
      ...onPaper,
      ...differences,
    ],
    calls,
    story,
  };
}

/** Chooses the request for the second fault, by what the service was asked for. */
function meetsSecond({ call: first = '', second }: Case, calls: readonly string[]) {
  const { isForWrites }: Trouble = second ? FAULTS[second.fault] : {};
  let left = second?.place ?? 0;
  return (call: string) => {
    // The newest call is left out, so the request with the first fault doesn't count as following
    // itself. Reads don't count where the fault is for writes.
    const isPossible =
      calls.slice(0, -1).includes(first) && !(isForWrites && call.startsWith('GET'));
    // With place 2, the first possible request brings this to 1 and the second to 0, which is met.
    // Later ones go below 0, as does every one when there is no second fault.
    if (isPossible) left -= 1;
    return isPossible && left === 0;
  };
}

function tellOf(seen: Seen | null): string {
  if (!seen) return 'the app dies';
  // Parts that are false, empty or null drop out: a press that is done and says nothing gives just
  // "done."
  return [seen.isDone && 'done.', seen.said, seen.failure].filter(Boolean).join(' ');
}
