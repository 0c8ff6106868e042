/*
 * Asks people to open the till before they sell; a press anywhere on the card calls onPress.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Wallet from 'lucide-react-native/icons/wallet';
import { StyleSheet, View } from 'react-native';
import { IconTile, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { HomeCard } from './HomeCard';

export function OpenCashCard({ onPress }: { onPress: () => void }) {
  // Without a title HomeCard draws no chevron, so the card brings its own. The label gives the
  // button a short name in place of all its text.
  return (
    <HomeCard tint={colors.accent} label="Abrir la caja" onPress={onPress} style={styles.card}>
      <IconTile icon={Wallet} tint={colors.accent} />
      <View style={styles.texts}>
        <Text style={styles.title}>Abrí la caja</Text>
        <Text variant="caption" tone="muted">
          Registrá el fondo inicial para empezar a vender.
        </Text>
      </View>
      <ChevronRight size={18} color={colors.textMuted} />
    </HomeCard>
  );
}

/**
 * Laid over HomeCard's own style, which is a column.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  texts: { flex: 1, gap: 2 },
  title: { fontWeight: font.weight.bold },
});
