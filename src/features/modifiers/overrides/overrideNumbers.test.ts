/*
 * Checks overrideProblem against one general range, with texts that replace one side of it, both
 * or neither.
 */
import { overrideProblem } from './overrideNumbers';

test.each([
  [{ min: '3', max: '2' }, true],
  [{ min: '3', max: '' }, true],
  [{ min: '', max: '0' }, true],
  [{ min: '2', max: '' }, false],
  [{ min: '3', max: '4' }, false],
  [{ min: '', max: '' }, false],
  [{ min: '1.5', max: '' }, true],
])('the exception %j to a rule "1 to 2" is refused: %p', (texts, isRefused) => {
  // A minimum of 3 alone meets the inherited maximum of 2 and is refused; 2 alone passes.
  const general = { minSelect: 1, maxSelect: 2 };
  expect(overrideProblem({ ...texts, free: '' }, general) !== null).toBe(isRefused);
});
