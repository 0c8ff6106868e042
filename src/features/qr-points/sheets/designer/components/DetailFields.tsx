/*
 * Edits the texts, corners and frame of the printed cells, one layout field per control. Fields
 * that would have no effect are hidden, but their values stay in the layout: a frame turned off
 * and on again keeps its colour.
 */
import { ChipGroup, ColorField, SwitchRow, TextField } from '@/ui';
import type { DesignerProps } from '../designerProps';
import { LabelledChoice } from './LabelledChoice';

/** Radii in millimetres. */
const CORNERS = [
  { value: '0', label: 'Rectas' },
  { value: '2', label: 'Suaves' },
  { value: '4', label: 'Redondas' },
  { value: '7', label: 'Muy redondas' },
];

/**
 * In print points, which QrSheetCell turns into pixels at 300 dpi: 11 points become 11 × 300 / 72,
 * or about 46 pixels.
 */
const NAME_SIZES = [
  { value: 9, label: 'Chico' },
  { value: 11, label: 'Normal' },
  { value: 14, label: 'Grande' },
  { value: 18, label: 'Enorme' },
];

/**
 * With NONE the cell draws no frame at all; DASHED and SOLID differ only in the stroke's dashes.
 */
const FRAMES = [
  { value: 'NONE', label: 'Sin' },
  { value: 'DASHED', label: 'Punteado' },
  { value: 'SOLID', label: 'Sólido' },
] as const;

/**
 * The corner chips work with strings, so a radius of 4 goes in as "4" and comes back through
 * Number. The help text prints only if its switch is on and the text isn't blank, so either
 * control can remove it.
 */
export const DetailFields = ({ layout, onChange }: DesignerProps) => (
  <>
    <ChipGroup
      label="Esquinas de la tarjeta"
      value={String(layout.tileRadiusMm)}
      options={CORNERS}
      onChange={(radius) => onChange({ tileRadiusMm: Number(radius) })}
    />
    <LabelledChoice
      label="Tamaño del nombre"
      value={layout.namePt}
      options={NAME_SIZES}
      onChange={(namePt) => onChange({ namePt })}
    />
    {layout.preset === 'A4' ? (
      <TextField
        label="Título de la hoja"
        placeholder="Sin título"
        maxLength={60}
        value={layout.title}
        onChangeText={(title) => onChange({ title })}
      />
    ) : null}
    <TextField
      label="Texto bajo el código"
      placeholder="Sin texto"
      maxLength={80}
      value={layout.hintText}
      onChangeText={(hintText) => onChange({ hintText })}
    />
    <SwitchRow
      label="Nombre del punto"
      hint="Sin esto, doce recortes son doce papeles indistinguibles."
      value={layout.showName}
      onValueChange={(showName) => onChange({ showName })}
    />
    <SwitchRow
      label="Texto de ayuda"
      value={layout.showHint}
      onValueChange={(showHint) => onChange({ showHint })}
    />
    <LabelledChoice
      label="Marco"
      value={layout.frame}
      options={FRAMES}
      onChange={(frame) => onChange({ frame })}
    />
    {layout.frame === 'NONE' ? null : (
      <ColorField
        label="Color del marco"
        value={layout.frameColor}
        onChange={(frameColor) => onChange({ frameColor })}
      />
    )}
  </>
);
