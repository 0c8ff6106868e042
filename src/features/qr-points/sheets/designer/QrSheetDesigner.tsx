/*
 * Shows the controls for a sheet's design and keeps no copy of it: values are read from the
 * layout, and each control sends its change up through onChange. The parent must hand the changed
 * layout back, or the controls would stay as they were. Most controls send a single field, while a
 * style sends whatever applyStyle answers. The warnings on top come from the same layout, and so
 * follow each change.
 */
import FileImage from 'lucide-react-native/icons/file-image';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import Palette from 'lucide-react-native/icons/palette';
import SlidersHorizontal from 'lucide-react-native/icons/sliders-horizontal';
import SwatchBook from 'lucide-react-native/icons/swatch-book';
import { ChipGroup, ChoiceGroup, ColorField, FormCollapsible, FormSection } from '@/ui';
import { effectiveColumns } from '../qrSheetGeometry';
import { MAX_COLUMNS } from '../qrSheetLayout';
import { activeStyle, applyStyle, QR_STYLES } from '../qrSheetStyles';
import { DetailFields } from './components/DetailFields';
import { LabelledChoice } from './components/LabelledChoice';
import { LogoFields } from './components/LogoFields';
import { styleSwatch } from './components/styleSwatch';
import { DesignWarnings } from './DesignWarnings';
import type { DesignerProps } from './designerProps';

/**
 * Built once, outside the component, because styleSwatch makes a new component at each call. Made
 * during a render, the icons would be new types each time, and React would mount them afresh.
 */
const STYLES = QR_STYLES.map(({ id, label, look }) => ({
  value: id,
  label,
  icon: styleSwatch(look),
}));

/**
 * "as const" keeps the values as literal types, so that the chosen one fits layout.preset.
 */
const PRESET_OPTIONS = [
  { value: 'A4', label: 'Hoja A4', hint: 'Varios por hoja, para recortar.' },
  { value: 'CARD_H', label: 'Tarjeta horizontal', hint: '85 × 55 mm, uno por página.' },
  { value: 'CARD_V', label: 'Tarjeta vertical', hint: '55 × 85 mm, uno por página.' },
  { value: 'SQUARE', label: 'Cuadrado', hint: '80 × 80 mm, uno por página.' },
] as const;

/**
 * One choice for each number from 1 to MAX_COLUMNS; the index starts at 0, hence the + 1.
 */
const COLUMNS = Array.from({ length: MAX_COLUMNS }, (_, index) => ({
  value: index + 1,
  label: String(index + 1),
}));

/**
 * In millimetres. A margin that isn't listed here leaves the choice without a mark.
 */
const MARGINS = [
  { value: 0, label: 'Sin' },
  { value: 5, label: '5' },
  { value: 10, label: '10' },
  { value: 15, label: '15' },
  { value: 20, label: '20' },
];

export function QrSheetDesigner({ layout, onChange }: DesignerProps) {
  // A plain function that is called, not a component: defined in here, a component would be a new
  // type at every render, and its ColorField would lose its state. The computed key changes just
  // the named colour.
  const colorField = (label: string, field: 'qrDark' | 'qrLight' | 'background' | 'foreground') => (
    <ColorField
      label={label}
      value={layout[field]}
      onChange={(color) => onChange({ [field]: color })}
    />
  );
  // The choice of columns marks effectiveColumns, which may differ from the stored layout.columns,
  // but a press stores the number pressed. It is shown for A4 alone, as the other formats hold one
  // code per page.
  return (
    <>
      <DesignWarnings layout={layout} />
      <FormSection icon={SwatchBook} title="Estilo">
        <ChipGroup
          value={activeStyle(layout)}
          options={STYLES}
          onChange={(id) => onChange(applyStyle(layout, id))}
        />
      </FormSection>
      <FormSection icon={LayoutGrid} title="Formato">
        <ChoiceGroup
          label="Tamaño"
          value={layout.preset}
          options={PRESET_OPTIONS}
          onChange={(preset) => onChange({ preset })}
        />
        {layout.preset === 'A4' ? (
          <LabelledChoice
            label="Códigos por fila"
            value={effectiveColumns(layout)}
            options={COLUMNS}
            onChange={(columns) => onChange({ columns })}
          />
        ) : null}
        <LabelledChoice
          label="Margen (mm)"
          value={layout.marginMm}
          options={MARGINS}
          onChange={(marginMm) => onChange({ marginMm })}
        />
      </FormSection>
      <FormCollapsible icon={Palette} title="Colores a mano">
        {colorField('Código', 'qrDark')}
        {colorField('Fondo del código', 'qrLight')}
        {colorField('Fondo de la hoja', 'background')}
        {colorField('Texto', 'foreground')}
      </FormCollapsible>
      <FormCollapsible icon={FileImage} title="Logo">
        <LogoFields layout={layout} onChange={onChange} />
      </FormCollapsible>
      <FormCollapsible icon={SlidersHorizontal} title="Textos y detalles">
        <DetailFields layout={layout} onChange={onChange} />
      </FormCollapsible>
    </>
  );
}
