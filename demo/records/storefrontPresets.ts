import type { StorefrontPreset } from '@/domain/online-store/storefront/storefrontPreset';

/** A design that the platform has published for every business. */
export type PresetVersion = { id: string; preset: StorefrontPreset; createdAt: string };
