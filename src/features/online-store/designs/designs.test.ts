/*
 * Checks the data behind the gallery: the list of templates, the merging of published and built-in
 * designs, and the paging of the published ones. The first two tests call plain code, while the
 * last runs the query hook against a demo backend.
 */
import '@/core/device/writeBehindStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { startTestShift } from '#tests/startTestShift';
import { useOfficialPresets } from './communityPresetQueries';
import { galleryItems } from './galleryItems';
import { gardenFresh, getPresetOrDefault } from './storefrontPresets';
import { TEMPLATE_PREVIEWS } from './templatePreviews';

// Thirteen designs give eleven labels, since Panadería cálida shares the template of Market and
// Bar nocturno that of Clásica.
it('shows every template once, by its own name', () => {
  expect(TEMPLATE_PREVIEWS.map(({ label }) => label)).toEqual([
    'Clásica',
    'Market',
    'Jardín',
    'Bistró',
    'Brasa',
    'Cantina',
    'Atelier',
    'Nori',
    'Trattoria',
    'Pulse',
    'Aura',
  ]);
  expect(getPresetOrDefault('gone').id).toBe('classic-neutral');
});

it('puts published designs before its own, without those that it cannot read', () => {
  const version = (id: string, preset: unknown) => ({ id, preset, createdAt: '2026-08-20' });
  // The second version names an unknown template and is dropped, so one published design and
  // thirteen built-in ones make 14.
  const items = galleryItems([
    version('v1', { ...gardenFresh, id: 'spring', name: 'Primavera' }),
    version('v2', { ...gardenFresh, templateId: 'from-the-future' }),
  ]);
  expect(items).toHaveLength(14);
  expect(items[0]).toMatchObject({ id: 'community:v1', isBasePreview: true });
  expect(items[1]).toMatchObject({ id: 'classic-neutral', isBasePreview: false });
  // No picture exists under the id 'spring', so the design borrows that of the first design on its
  // template.
  expect(items[0]?.source).toBe(items.find(({ id }) => id === 'garden-fresh')?.source);
});

it('reads the published designs a hundred at a time', async () => {
  const shift = await startTestShift();
  const { storefrontPresets } = shift.demo.state;
  // Fills up to 101 designs, one more than a page holds. The last id added is v100, so the first
  // page ends at v99, and the second request must ask for what comes after it.
  for (let count = storefrontPresets.size; count < 101; count++) {
    const id = `v${count}`;
    storefrontPresets.set(id, { id, preset: gardenFresh, createdAt: '2026-08-20T12:00:00Z' });
  }
  const { result } = renderHook(() => useOfficialPresets(), { wrapper: shift.wrapper });
  await waitFor(() => expect(result.current.data).toHaveLength(100));
  expect(result.current.hasNextPage).toBe(true);
  void result.current.fetchNextPage();
  await waitFor(() => expect(result.current.data).toHaveLength(101));
  expect(result.current.hasNextPage).toBe(false);
  expect(shift.demo.switches.received.at(-1)?.query).toEqual({ after: 'v99' });
  await shift.end();
});
