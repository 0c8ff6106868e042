/*
 * Pins how typed settings are compared with stored ones, turned into values to send and cut down
 * to a patch. The tables take the helpers of settingValues one at a time; the last test runs
 * settingFields and settingsPatch over one stored record, where those helpers work together.
 */
import { settingFields, settingsPatch } from './settingFields';
import { isSameSetting, problemOfPercents, toPayloadValue, typedHour } from './settingValues';

// Text and number match when both read as the same number, as "10.00" and 10 do. A missing value
// matches only another missing one, so 0 against null differs. Booleans are compared as text,
// which keeps false apart from 0, and lists match only in the same order.
test.each([
  [5, '5', true],
  ['10.00', 10, true],
  [null, undefined, true],
  [0, null, false],
  ['', 0, false],
  [false, 'false', true],
  [false, 0, false],
  [[10, 15], [10, 15], true],
  [[15, 10], [10, 15], false],
])('%j and a stored %j are the same: %s', (edited, stored, isSame) => {
  expect(isSameSetting(edited, stored)).toBe(isSame);
});

// A list loses duplicates and whatever lies outside 1 to 100, so "0, 150" leaves an empty array,
// while an amount that is negative or unreadable becomes null. The comma of "12,5" is turned into
// a point before it is parsed.
test.each([
  ['percent-list', '10, 15,20 y 10', [10, 15, 20]],
  ['percent-list', '0, 150', []],
  ['int', '10000', 10_000],
  ['int', '-5', null],
  ['int', 'mil', null],
  ['decimal', '12,5', 12.5],
  ['text', ' jefa@boldo.cl ', 'jefa@boldo.cl'],
  ['text', ' ', null],
] as const)('%s "%s" is sent as %j', (kind, text, sent) => {
  expect(toPayloadValue(kind, text)).toEqual(sent);
});

// One digit after a comma reads as a decimal, so "12,5" is refused while "10,15" passes as two
// entries. The empty text is kept because it has no entry that could fail.
test.each([
  ['10, 15, 20', true],
  ['10,15', true],
  ['10% y 12%', true],
  ['', true],
  ['12,5', false],
  ['10, 12.50', false],
  ['0, 10', false],
  ['diez', false],
  ['-12', false],
  ['−12', false],
  ['1/2', false],
  ['½', false],
  ['10-15', false],
  ['1e3', false],
])('a list of tips typed as "%s" is kept: %s', (text, isKept) => {
  expect(problemOfPercents(text) === undefined).toBe(isKept);
});

test('a day starts at a full hour, and at no other than the typed one', () => {
  expect(['5', ' 05:00 ', '18:00', '0'].map(typedHour)).toEqual([5, 5, 18, 0]);
  // "24" fits the pattern but is over 23; "530" does not fit, as at most two digits may stand
  // before ":00".
  const others = ['', '24', '-5', '5,30', '5.30', '18:30', '6 pm', '1/2', '530'];
  expect(others.filter((text) => typedHour(text) !== undefined)).toEqual([]);
});

test('only what says something else than the stored settings is sent', () => {
  const stored = {
    largeDiscountAmountThreshold: '10000.00',
    largeDiscountPercentThreshold: '12.50',
    tipsSuggestedPercents: [10, 15],
    defaultKitchenPrinterId: 'cocina',
    notifyEmail: 'jefa@boldo.cl',
  };
  expect(settingFields(stored)).toMatchObject({
    largeDiscountAmountThreshold: '10000',
    largeDiscountPercentThreshold: '12.5',
    tipsSuggestedPercents: '10, 15',
  });
  // The first two say what is stored already: "10000" equals "10000.00" as a number, and "10,15"
  // is read as [10, 15]. The emptied printer and e-mail turn into null, which differs from their
  // stored texts. 0 and false are sent although they are falsy, because only null and undefined
  // count as missing.
  const changes = {
    largeDiscountAmountThreshold: '10000',
    tipsSuggestedPercents: '10,15',
    defaultKitchenPrinterId: '',
    notifyEmail: '',
    businessDayStartHour: '0',
    kioskAutoprintKitchenTicket: false,
  };
  expect(settingsPatch(changes, stored)).toEqual({
    defaultKitchenPrinterId: null,
    notifyEmail: null,
    businessDayStartHour: 0,
    kioskAutoprintKitchenTicket: false,
  });
});
