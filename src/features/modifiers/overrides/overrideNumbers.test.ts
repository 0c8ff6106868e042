import { asksTooMuch, overrideNumbers } from './overrideNumbers';

test.each([
  [{ min: '3', max: '2' }, true],
  [{ min: '3', max: '' }, true],
  [{ min: '', max: '0' }, true],
  [{ min: '2', max: '' }, false],
  [{ min: '3', max: '4' }, false],
  [{ min: '', max: '' }, false],
])('the exception %j to a rule "1 to 2" asks for more than it allows: %p', (texts, isTooMuch) => {
  const general = { minSelect: 1, maxSelect: 2 };
  expect(asksTooMuch(overrideNumbers({ ...texts, free: '' }), general)).toBe(isTooMuch);
});
