/*
 * Takes one device through a series of station lists and checks after each which station is shown
 * and with which notice. The steps build on each other, since both the stored choice and the state
 * of the hook carry over from one list to the next.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { KdsScreen } from '@/domain/kitchen/screens/types';
import { setSelectedKdsScreen } from './selectedKdsScreen';
import { useStationChoice } from './useStationChoice';

const station = (name: string) => ({ id: name, name }) as KdsScreen;
const [KITCHEN, BAR, GRILL] = ['Cocina', 'Barra', 'Parrilla'].map(station) as [
  KdsScreen,
  KdsScreen,
  KdsScreen,
];

it('shows the bar’s own station again once the office no longer pauses it, unless somebody has chosen another', () => {
  setSelectedKdsScreen(BAR.id);
  const { result, rerender } = renderHook(useStationChoice, { initialProps: [KITCHEN, BAR] });
  const shown = () => [result.current.selectedScreen?.name, result.current.screenFallbackNotice];
  const standsIn = 'Se abrió "Cocina" porque la pantalla recordada ya no está disponible.';
  expect(shown()).toEqual(['Barra', '']);
  rerender([KITCHEN]);
  expect(shown()).toEqual(['Cocina', standsIn]);
  // The list is read anew.
  rerender([]);
  // Cocina is the stored choice by now, so the notice can only come from what the hook still keeps
  // about Barra.
  rerender([KITCHEN, GRILL]);
  expect(shown()).toEqual(['Cocina', standsIn]);
  rerender([KITCHEN, GRILL, BAR]);
  expect(shown()).toEqual(['Barra', '']);

  rerender([KITCHEN, GRILL]);
  // Choosing by hand forgets the missing station, so the return of Barra changes nothing any more.
  act(() => result.current.selectScreen(GRILL));
  rerender([KITCHEN, GRILL, BAR]);
  expect(shown()).toEqual(['Parrilla', '']);
});
