/*
 * Keeps the station types and their labels in one list, which the lookup reads as well.
 */
import type { KdsScreenType } from '@/domain/kitchen/screens/types';

export const KDS_SCREEN_TYPE_OPTIONS: readonly { value: KdsScreenType; label: string }[] = [
  { value: 'KITCHEN', label: 'Cocina' },
  { value: 'BAR', label: 'Barra' },
  { value: 'EXPEDITOR', label: 'Expedición' },
  { value: 'CUSTOM', label: 'Personalizada' },
];

/**
 * A type outside the list is shown as it stands.
 */
export const screenTypeLabel = (type: string) =>
  KDS_SCREEN_TYPE_OPTIONS.find(({ value }) => value === type)?.label ?? type;
