/*
 * Binds the general input controls to the website form by field name. Each wrapper reads
 * `form.state[name]` and sends edits to `form.setField`, and the name types keep a switch from
 * being tied to a text, or the other way round.
 */
import type { ComponentProps } from 'react';
import { ImageUploadField } from '@/domain/catalog/pictures/ImageUploadField';
import { ColorField, SwitchRow, TextField } from '@/ui';
import type { WebsiteFormState } from '../useWebsiteConfigFormState';
import type { ColorName, SwitchName, TextName } from '../websiteForm';

export type SitePartProps = { form: WebsiteFormState; disabled: boolean };

type SiteTextProps = SitePartProps & ComponentProps<typeof TextField> & { name: TextName };

/**
 * The value and the handler come after the spread, so a caller can't override them by accident.
 * `TextField` is locked through `editable`, hence the inversion.
 */
export const SiteText = ({ form, name, disabled, ...field }: SiteTextProps) => (
  <TextField
    {...field}
    editable={!disabled}
    value={form.state[name]}
    onChangeText={(text) => form.setField(name, text)}
  />
);

type SiteSwitchProps = SitePartProps & { name: SwitchName; label: string; hint?: string };

export const SiteSwitch = ({ form, name, ...row }: SiteSwitchProps) => (
  <SwitchRow
    {...row}
    value={form.state[name]}
    onValueChange={(isOn) => form.setField(name, isOn)}
  />
);

type SiteColorProps = SitePartProps & { name: ColorName; label: string };

export const SiteColor = ({ form, name, ...field }: SiteColorProps) => (
  <ColorField
    {...field}
    value={form.state[name]}
    onChange={(color) => form.setField(name, color)}
  />
);

type SitePictureProps = SitePartProps & { name: TextName; label: string; folder: string };

/**
 * The form keeps a missing picture as empty text, while the upload field works with null, so both
 * directions are converted.
 */
export const SitePicture = ({ form, name, ...field }: SitePictureProps) => (
  <ImageUploadField
    {...field}
    value={form.state[name] || null}
    onChange={(url) => form.setField(name, url ?? '')}
  />
);
