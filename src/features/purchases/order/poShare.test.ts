/*
 * Runs resolvePoShareTarget over pairs of name and phone and checks both the message and the
 * number in the chat link.
 */
import { resolvePoShareTarget } from './poShare';

test.each([
  ['Molino', '+56 9 5555 0142', 'Hola Molino, te', '56955550142'],
  ['Molino', '955550142', 'Hola Molino, te', '56955550142'],
  ['Molino', '222333444', 'Hola Molino, te', null],
  [' ', null, 'Hola, te', null],
])('%s at %s gets a message that begins with "%s"', (name, phone, start, number) => {
  const { text, waUrl } = resolvePoShareTarget('https://kova.test', 'abc', 'OC-0007', {
    name,
    phone,
  });
  expect(text).toBe(`${start} comparto la orden de compra OC-0007: https://kova.test/oc/abc`);
  const chat = waUrl && new URL(waUrl);
  // Without a link both sides come down to null, so one assertion also covers the phones that give
  // no chat.
  expect(chat && [chat.pathname, chat.searchParams.get('text')]).toEqual(
    number && [`/${number}`, text],
  );
});
