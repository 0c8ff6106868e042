/*
 * Checks where an order taken at one o'clock and sent later may go: to an account, to its table,
 * or nowhere with a doubt, and whether an account already has its dishes. Small builders turn
 * clock times of a single day into accounts, dishes and offline marks, so that neighbouring cases
 * can differ in just a time, a payment or a note. The present is passed in as a number, so no
 * result depends on when the tests run.
 */
import { LOCALE, TIMEZONE } from '@/core/config/constants';
import { formatTime } from '@/core/dates/dates';
import type { Seat } from '../storage/queuedSale';
import { type Account, hasGot, whereItGoes } from './whereItGoes';

const at = (time: string) => `2026-01-03T${time}:00.000Z`;

/**
 * An open account that owes all of its 9900. `updatedAt` equals `createdAt` unless `more` says
 * otherwise, which matters once it is closed: that is the time until which its guests count as
 * seen.
 */
const account = (id: string, tableId: string, since: string, more: Partial<Account> = {}) => ({
  id,
  tableId,
  status: 'PREPARING' as const,
  total: '9900.00',
  amountPaid: '0.00',
  createdAt: at(since),
  updatedAt: at(since),
  ...more,
});

/**
 * Closed as well as paid, so it is neither open nor owed. With `PAID_FIRST` the status stays
 * `PREPARING`: nothing is owed, but the account still counts as open.
 */
const PAID = { status: 'COMPLETED', amountPaid: '9900.00' } as const;
/** The kitchen still has it. */
const PAID_FIRST = { amountPaid: '9900.00' };

const COFFEE = { productId: 'coffee', quantity: 1 };
const sold = (time: string, more = {}) => ({ ...COFFEE, createdAt: at(time), ...more });

/**
 * An offline mark holds a local clock time, while accounts are dated in UTC. The same formatter,
 * locale and time zone must write it, or it would be read back as another moment.
 */
const timeOf = (time: string) => formatTime(at(time), LOCALE, TIMEZONE);

/** By a phone that was back at half past two. */
const SOLD_LATE = `Vendido sin conexión: ${timeOf('13:10')}`;
const SOLD_EARLY = `Vendido sin conexión: ${timeOf('12:10')}`;

const had = (...accountIds: string[]): Seat => ({ isTaken: true, accountIds });
/**
 * Only a table known to be free extends the limit for an account to count as theirs, by 15
 * minutes: from 13:00 to 13:15.
 */
const FREE: Seat = { isTaken: false, accountIds: [] };
/** A till that was started without network has seen the table, and not its account. */
const TAKEN: Seat = { isTaken: true, accountIds: [] };

/**
 * `whereItGoes` also returns the account's `notes`, undefined here. `toEqual` ignores undefined
 * properties, so they can be left out.
 */
const joins = (tableId: string) => ({ at: 'account', tableId });
const asks = (doubt: string) => ({ at: 'nowhere', doubt });

// The order is of 13:00. At a free table an account of 13:10 is joined and one of 13:30 belongs to
// others. An account created at 14:30 is joined too if its mark says 13:10, because the earlier
// time counts. One paid at 13:30 raises a doubt, though it was opened at 12:10, while one created
// at 14:20 and marked 12:10 is taken for earlier guests.
it.each<[string, Seat | undefined, Account[], unknown]>([
  ['its account is open', had('a'), [account('a', 'two', '12:00')], joins('two')],
  ['that has moved', had('a'), [account('a', 'five', '12:00')], joins('five')],
  [
    'that has moved, and others sit there',
    had('a'),
    [account('b', 'two', '13:30'), account('a', 'five', '12:00')],
    joins('five'),
  ],
  ['that is paid', had('a'), [account('a', 'two', '12:00', PAID)], asks('paid')],
  ['paid, and still cooked', had('a'), [account('a', 'two', '12:00', PAID_FIRST)], asks('paid')],
  [
    'that is paid, and others sit there',
    had('a'),
    [account('b', 'two', '13:30'), account('a', 'two', '12:00', PAID)],
    asks('paid, and others'),
  ],
  [
    'of two, one is paid',
    had('a', 'b'),
    [account('a', 'two', '12:00', PAID), account('b', 'two', '12:10')],
    joins('two'),
  ],
  [
    'that is cancelled',
    had('a'),
    [account('a', 'two', '12:00', { status: 'CANCELLED' })],
    asks('called off'),
  ],
  ['the table is free, as it was', FREE, [], { at: 'table' }],
  ['a colleague ordered for them, too', FREE, [account('b', 'two', '13:10')], joins('two')],
  [
    'the same, without network',
    FREE,
    [account('b', 'two', '14:30', { items: [{ notes: SOLD_LATE }] })],
    joins('two'),
  ],
  [
    'others came soon after its account was paid',
    had('a'),
    [account('b', 'two', '13:10'), account('a', 'two', '12:00', PAID)],
    asks('paid, and others'),
  ],
  [
    'the till has sold them the same since',
    had('a'),
    [account('a', 'two', '12:00', { items: [sold('13:20')] })],
    asks('ordered again'),
  ],
  [
    'they had the same before, and so have others without network',
    had('a'),
    [
      account('a', 'two', '12:00', {
        items: [sold('12:40'), sold('13:20', { notes: SOLD_LATE })],
      }),
    ],
    joins('two'),
  ],
  [
    'the till has charged them since',
    FREE,
    [account('b', 'two', '13:20', PAID)],
    asks('paid since'),
  ],
  [
    'it has charged what they had before, of which nobody had told',
    FREE,
    [account('b', 'two', '12:10', { ...PAID, updatedAt: at('13:30') })],
    asks('paid since'),
  ],
  [
    'whoever pays first has been served since',
    TAKEN,
    [account('b', 'two', '12:40', { ...PAID, updatedAt: at('13:30') })],
    asks('gone'),
  ],
  ['others had paid before', FREE, [account('b', 'two', '12:10', PAID)], { at: 'table' }],
  [
    'the same, and the next guests sit there',
    FREE,
    [account('b', 'two', '13:05', PAID), account('c', 'two', '13:14')],
    asks('paid since'),
  ],
  [
    'earlier guests have paid, without network',
    FREE,
    [account('b', 'two', '14:20', { ...PAID, items: [{ notes: SOLD_EARLY }] })],
    { at: 'table' },
  ],
  ['others sit there by now', FREE, [account('b', 'two', '13:30')], asks('others')],
  ['nobody had told of its account', FREE, [account('a', 'two', '12:00')], joins('two')],
  ['its guests pay first', TAKEN, [account('a', 'two', '12:00', PAID_FIRST)], joins('two')],
  ['an account that was never seen is gone', TAKEN, [], asks('gone')],
  ['of which nobody knows what its table had, for a free one', undefined, [], { at: 'table' }],
  ['the same, for an account', undefined, [account('a', 'two', '12:00')], joins('two')],
  ['the same, and others sit there', undefined, [account('b', 'two', '13:30')], asks('others')],
])('an order of one o’clock finds its guests: %s', (_case, seat, accounts, place) => {
  // The order has waited 90 minutes, well below the four hours after which a free table is no
  // longer an answer, so `late` can't come up in these cases.
  const times = { since: Date.parse(at('13:00')), now: Date.parse(at('14:30')) };
  expect(whereItGoes({ ...times, dishes: [COFFEE], seat }, accounts)).toEqual(place);
});

// Six and a half hours exceed the longest stay, which is checked last. An account that is still
// owed is found before that, so age doesn't keep an order from joining its own.
it('an order of one o’clock opens no account at night, and joins its own', () => {
  const times = { since: Date.parse(at('13:00')), now: Date.parse(at('19:30')) };
  expect(whereItGoes({ ...times, dishes: [COFFEE], seat: FREE }, [])).toEqual(asks('late'));
  const own = account('a', 'two', '12:00');
  expect(whereItGoes({ ...times, dishes: [COFFEE], seat: had('a') }, [own])).toEqual(joins('two'));
});

const JUICE = { productId: 'juice', quantity: 1 };

// The account itself dates from 12:00, but what counts is when its dishes were ordered: those of
// 12:00 are left out, even nine of them.
it.each<[string, Account['items'], boolean]>([
  ['all of it', [sold('13:00', { quantity: 2 }), sold('13:00', { notes: 'Sin azúcar' })], true],
  ['what reads like one dish more', [sold('13:00', { quantity: 3 })], false],
  ['one less', [sold('13:00'), sold('13:00', { notes: 'Sin azúcar' })], false],
  ['the same of an hour before', [sold('12:00', { quantity: 9, notes: 'Sin azúcar' })], false],
  ['something else', [{ ...JUICE, createdAt: at('13:00') }], false],
])('an account with %s is known by that, or not', (_what, items, isKnown) => {
  // Two plain coffees and one without sugar. Dishes are told apart by product and wishes together,
  // so three plain ones don't cover it, though the number is right.
  const dishes = [COFFEE, { ...COFFEE, notes: 'Sin azúcar' }, COFFEE];
  const sent = { since: Date.parse(at('13:00')), dishes };
  expect(hasGot(account('a', 'two', '12:00', { items }), sent)).toBe(isKnown);
});
