/*
 * Draws the path of an order as three tiles joined by arrows, from the list through the kitchen to
 * the table, above a caption about automating steps. It takes no props, so the choices made in the
 * step don't alter it.
 */
import ArrowRight from 'lucide-react-native/icons/arrow-right';
import ChefHat from 'lucide-react-native/icons/chef-hat';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import UtensilsCrossed from 'lucide-react-native/icons/utensils-crossed';
import { Text } from '@/ui';
import { colors } from '@/ui/tokens';
import { Drawing, PreviewCard, PreviewTile } from './PreviewCard';

export const ServicePreview = () => (
  <PreviewCard>
    <Drawing>
      <PreviewTile icon={ClipboardList} />
      <ArrowRight size={18} color={colors.textFaint} />
      <PreviewTile icon={ChefHat} />
      <ArrowRight size={18} color={colors.textFaint} />
      <PreviewTile icon={UtensilsCrossed} />
    </Drawing>
    <Text variant="caption" tone="muted">
      Del primer pedido a la mesa. Elegí qué pasos querés automatizar.
    </Text>
  </PreviewCard>
);
