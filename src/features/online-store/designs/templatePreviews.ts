/*
 * Derives the list of templates from the built-in designs, so a template without a built-in design
 * doesn't appear in it.
 */
import type { StorefrontPreset } from '@/domain/online-store/storefront/storefrontPreset';
import { STOREFRONT_TEMPLATES } from '@/domain/online-store/website/storefrontTemplates';
import { presetPreviewImages } from './presetPreviewImages';
import { STOREFRONT_PRESETS } from './storefrontPresets';

type TemplateId = StorefrontPreset['templateId'];

export type TemplatePreview = {
  id: TemplateId;
  label: string;
  description: string;
  source: number | undefined;
};

/** The first design on a template shows what the template looks like. */
export const firstPresetOf = (templateId: TemplateId) =>
  STOREFRONT_PRESETS.find((preset) => preset.templateId === templateId);

/**
 * Keeps a design only if it is the first on its template: `bakeryWarm` goes because
 * `marketGrocery` comes earlier on 'market'. The design's own name and description step in where
 * the template list has no match.
 */
export const TEMPLATE_PREVIEWS: readonly TemplatePreview[] = STOREFRONT_PRESETS.filter(
  (preset) => firstPresetOf(preset.templateId) === preset,
).map(({ id, templateId, name, description }) => {
  const template = STOREFRONT_TEMPLATES.find((one) => one.id === templateId);
  return {
    id: templateId,
    label: template?.label ?? name,
    description: template?.description ?? description,
    source: presetPreviewImages[id],
  };
});
