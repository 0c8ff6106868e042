/*
 * Runs the reviews page on a demo shift, with the API replaced by a service that gives at most 50
 * reviews at a time and never tells a total. It shows that the page still fills its lists and
 * knows when to stop offering more.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { Frame } from '#tests/rights/OnePage';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import type { PendingResponse } from '@/core/api/httpClient';
import { ReviewsPage } from './ReviewsPage';

it('counts the reviews of a service that tells no total, and goes on to the last one', async () => {
  const shift = await startTestShift();
  const [sample] = shift.demo.state.reviews.values();
  // The ids must differ, because an answer whose first id equals the first one held is taken for a
  // repeated list.
  const reviews = Array.from({ length: 130 }, (_, number) => ({
    ...found(sample, 'a review'),
    id: String(number),
    rating: 4,
  }));
  const get = jest.spyOn(apiClient, 'get').mockImplementation((_path, { searchParams } = {}) => {
    const { limit, offset = 0 } = searchParams as Record<string, string | undefined>;
    const items = reviews.slice(Number(offset), Number(offset) + Math.min(Number(limit), 50));
    return { json: async () => ({ items }) } as PendingResponse;
  });
  render(
    <Frame>
      <ReviewsPage />
    </Frame>,
    { wrapper: shift.wrapper },
  );
  // A page of 100 takes two answers of 50; the next one brings the remaining 30.
  expect(await screen.findByText('Promedio visible: 4 ★ · 100')).toBeVisible();
  fireEvent.press(screen.getByRole('button', { name: 'Cargar más' }));
  expect(await screen.findByText('Promedio visible: 4 ★ · 130')).toBeVisible();
  expect(screen.queryByText('Cargar más') === null).toBe(true);
  get.mockRestore();
  await shift.end();
});
