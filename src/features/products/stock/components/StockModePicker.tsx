/*
 * Offers three ways in which a sale may touch the stock and reports the one picked. Value, change
 * handler and disabled state pass straight through to the choice group, so the picker holds no
 * state of its own and the caller decides what a choice does.
 */
import CirclePause from 'lucide-react-native/icons/circle-pause';
import CookingPot from 'lucide-react-native/icons/cooking-pot';
import Package from 'lucide-react-native/icons/package';
import { ChoiceGroup } from '@/ui';
import type { StockMode } from '../stockMode';

type StockModePickerProps = {
  value: StockMode;
  onChange: (mode: StockMode) => void;
  disabled: boolean;
};

export const StockModePicker = (props: StockModePickerProps) => (
  <ChoiceGroup
    label="¿Qué quieres descontar cuando vendes este producto?"
    options={MODES}
    {...props}
  />
);

/**
 * Stands below the component that reads it, which works because the list is first read on render.
 * "as const" keeps each value a literal, as StockMode needs, instead of a plain string.
 */
const MODES = [
  {
    value: 'none',
    icon: CirclePause,
    label: 'Sin descuento automático',
    hint: 'Conserva la configuración y pausa el consumo al vender.',
  },
  {
    value: 'resale',
    icon: Package,
    label: 'Por unidades disponibles',
    hint: 'Para bebidas, artículos envasados o productos ya preparados.',
  },
  {
    value: 'recipe',
    icon: CookingPot,
    label: 'Por ingredientes',
    hint: 'Cada venta descuenta las cantidades de la receta.',
  },
] as const;
