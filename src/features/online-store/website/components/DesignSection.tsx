/*
 * Offers two ways to change the look of the website: a template alone, or a complete style with
 * its palette.
 */
import LayoutTemplate from 'lucide-react-native/icons/layout-template';
import Sparkles from 'lucide-react-native/icons/sparkles';
import { resolveTemplateId } from '@/domain/online-store/website/storefrontTemplates';
import { FormCollapsible, Text } from '@/ui';
import { PresetGallery } from '../../designs/PresetGallery';
import { TemplatePreviewPicker } from '../../designs/TemplatePreviewPicker';
import type { SitePartProps } from './siteFields';

/**
 * A template goes into the form as an ordinary field, through `setField`. A complete style goes
 * through `applyPreset` instead, and the gallery is told of unsaved changes because applying would
 * touch them. The picker gets the resolved template id, not the form's raw value.
 */
export const DesignSection = ({ form, disabled }: SitePartProps) => (
  <FormCollapsible icon={LayoutTemplate} title="Diseños de tu web" defaultOpen>
    <TemplatePreviewPicker
      value={resolveTemplateId(form.state.templateId)}
      disabled={disabled}
      onChange={(template) => form.setField('templateId', template)}
    />
    <FormCollapsible icon={Sparkles} title="Estilos completos y paletas">
      <Text variant="caption" tone="muted">
        Estos estilos también aplican una paleta de colores y ajustes de presentación.
      </Text>
      <PresetGallery
        activePresetId={form.activePresetId}
        disabled={disabled}
        dirty={form.isDirty}
        onApply={form.applyPreset}
        onApplied={form.followRecord}
      />
    </FormCollapsible>
  </FormCollapsible>
);
