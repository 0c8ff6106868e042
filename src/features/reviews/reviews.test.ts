/*
 * Checks the average's single decimal: 5 over 4 is 1.25, given as 1.3.
 */
import { promedioEstrellas } from './reviews';

test.each([
  [[], null],
  [[5, 4, 4], 4.3],
  [[4, 5], 4.5],
  [[1, 1, 1, 2], 1.3],
])('the stars %p give %p', (ratings, average) => {
  expect(promedioEstrellas(ratings.map((rating) => ({ rating })))).toBe(average);
});
