/*
 * Shows a branch's name and place in a card topped by a striped awning, as the user types them.
 * The text props are trimmed here, and blank ones give way to inviting phrases.
 */
import Store from 'lucide-react-native/icons/store';
import { StyleSheet, View } from 'react-native';
import { useAppColor } from '@/ui';
import { space, withAlpha } from '@/ui/tokens';
import { PreviewCard, PreviewRow, PreviewTile } from './PreviewCard';

type LocalPreviewProps = { name: string; address: string; city: string };

export function LocalPreview({ name, address, city }: LocalPreviewProps) {
  // Blank parts are dropped before joining, so no stray separator appears: "Calle 1" with a city
  // of spaces gives "Calle 1", and two blanks give "", which lets the caption fall back.
  const place = [address.trim(), city.trim()].filter(Boolean).join(' · ');
  return (
    <PreviewCard>
      <Awning />
      <PreviewRow
        drawing={<PreviewTile icon={Store} />}
        title={name.trim() || 'Acá empieza tu historia'}
        caption={place || 'Tu próxima dirección favorita'}
      />
    </PreviewCard>
  );
}

const STRIPES = ['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h', 'i', 'j'];

function Awning() {
  const appColor = useAppColor();
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.awning}>
      {STRIPES.map((stripe, index) => (
        <View
          key={stripe}
          style={[
            styles.stripe,
            { backgroundColor: withAlpha(appColor, index % 2 === 0 ? 0.7 : 0.2) },
          ]}
        />
      ))}
    </View>
  );
}

/**
 * The negative margin cancels the card's space.lg padding at the top and sides, so the awning
 * reaches its edges.
 */
const styles = StyleSheet.create({
  awning: { flexDirection: 'row', height: 14, margin: -space.lg, marginBottom: 0 },
  stripe: { flex: 1, borderBottomLeftRadius: 8, borderBottomRightRadius: 8 },
});
