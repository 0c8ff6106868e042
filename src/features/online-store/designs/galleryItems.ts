import {
  parsePreset,
  type StorefrontPreset,
} from '@/domain/online-store/storefront/storefrontPreset';
import type { CommunityPresetVersion } from './communityPresetQueries';
import { presetPreviewImages } from './presetPreviewImages';
import { STOREFRONT_PRESETS } from './storefrontPresets';
import { firstPresetOf } from './templatePreviews';

export type GalleryItem = {
  /** As the website names the design that it has. */
  id: string;
  preset: StorefrontPreset;
  /** Only of a design that the platform has published. */
  version?: CommunityPresetVersion;
  source: number | undefined;
  /** The picture shows the template, not this very design. */
  isBasePreview: boolean;
};

const BUILT_IN: readonly GalleryItem[] = STOREFRONT_PRESETS.map((preset) => ({
  id: preset.id,
  preset,
  source: presetPreviewImages[preset.id],
  isBasePreview: false,
}));

/** The published designs, without those that this app can't read, and then its own. */
export const galleryItems = (versions: readonly CommunityPresetVersion[]): GalleryItem[] => [
  ...versions.flatMap((version) => {
    const preset = parsePreset(version.preset);
    if (!preset) return [];
    const source = presetPreviewImages[firstPresetOf(preset.templateId)?.id ?? ''];
    return [{ id: `community:${version.id}`, preset, version, source, isBasePreview: true }];
  }),
  ...BUILT_IN,
];
