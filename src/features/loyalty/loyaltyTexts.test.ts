/*
 * Checks the small texts and colours of the loyalty screens by fixed examples, without rendering
 * anything.
 */
import { accountInitials } from './accounts/accountInitials';
import { fadedTextOn, paletteById, readableTextOn } from './gift-cards/card-image/cardPalettes';
import { fitBusinessName, giftCardFileName } from './gift-cards/card-image/cardTexts';
import { movementTexts } from './history/movementTexts';

test.each([
  ['EARN', 1500, 2000, ['Acumulación', '+1.500 pts', '2.000 pts']],
  ['REDEEM', -250, 0, ['Canje', '−250 pts', '0 pts']],
  ['ADJUST', 0, 40, ['Ajuste', '0 pts', '40 pts']],
  ['CASHBACK_EARN', 1500, 3000, ['Cashback', '+$1.500', '$3.000']],
] as const)('a movement of the type %s by %p', (type, points, balanceAfter, texts) => {
  // Compares by position, so label, amount and balance must stay in this order in the object
  // returned.
  expect(Object.values(movementTexts({ type, points, balanceAfter }))).toEqual(texts);
});

test('people without a name go by what they signed up with', () => {
  expect(['+56 9 8765', 'paula@correo.test', '—'].map(accountInitials)).toEqual(['56', 'PA', '?']);
});

test('the texts of a card can be read on its colour', () => {
  expect(readableTextOn('#999999')).toBe('#101319');
  expect(fadedTextOn(paletteById('arena').bg)).toBe('rgba(16,19,25,0.62)');
  expect(readableTextOn(paletteById('other').bg)).toBe('#FFFFFF');
});

test('a card names the business and its file the card', () => {
  // The name has 33 characters and may have 26. The cut falls behind a space, which goes as well,
  // so 25 are left with the ellipsis.
  expect(fitBusinessName('Restaurante del Puerto y Mar Azul')).toBe('Restaurante del Puerto y…');
  // Spaces are dropped and letters raised; a code with nothing left gets the general name.
  expect(['ab 12', ''].map(giftCardFileName)).toEqual([
    'gift-card-AB12.png',
    'gift-card-GIFTCARD.png',
  ]);
});
