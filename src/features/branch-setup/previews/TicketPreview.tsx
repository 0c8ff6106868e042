/*
 * Imitates a printed ticket from the header, footer and logo of the form, with plain bars standing
 * for a product line. It draws its own dashed frame instead of using PreviewCard, so it stays
 * visible on low screens where the other previews vanish.
 */
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import { StyleSheet, View } from 'react-native';
import { Text, useAppColor } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';
import { Picture } from '@/ui/visuals/Picture';

type TicketPreviewProps = { header: string; footer: string; logoUrl: string | null };

/**
 * Header and footer are trimmed only for display, and blank ones show sample text; each is limited
 * to three lines here. A null or empty logoUrl leaves out the whole logo block, so no labelled but
 * empty image is announced.
 */
export function TicketPreview({ header, footer, logoUrl }: TicketPreviewProps) {
  const appColor = useAppColor();
  return (
    <View style={styles.ticket}>
      <View style={styles.title}>
        <ReceiptText size={16} color={appColor} />
        <Text variant="caption" tone="muted">
          Vista de tu ticket
        </Text>
      </View>
      {logoUrl ? (
        <View role="img" aria-label="Logo del ticket">
          <Picture url={logoUrl} style={styles.logo} fallback={null} />
        </View>
      ) : null}
      <Text numberOfLines={3} style={styles.header}>
        {header.trim() || 'El nombre de tu local'}
      </Text>
      <View style={styles.rule} />
      <View style={styles.line}>
        <View style={[styles.bar, styles.longBar]} />
        <View style={styles.bar} />
      </View>
      <Text variant="caption" tone="muted" numberOfLines={3} style={styles.centred}>
        {footer.trim() || 'Tu mensaje de despedida'}
      </Text>
      <Text variant="caption" tone="faint" style={styles.centred}>
        Vista orientativa · cambia con lo que escribís
      </Text>
    </View>
  );
}

/**
 * The product line uses bar twice: longBar comes later in its style array and replaces the width
 * of 48 with 45%, while the second bar keeps 48 as the price.
 */
const styles = StyleSheet.create({
  ticket: {
    alignItems: 'center',
    gap: space.sm,
    padding: space.lg,
    borderRadius: radius.md,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.controlBorder,
    backgroundColor: colors.surface,
  },
  title: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  logo: { width: 32, height: 32 },
  header: { fontWeight: font.weight.bold, textAlign: 'center' },
  rule: {
    alignSelf: 'stretch',
    borderTopWidth: 1,
    borderStyle: 'dashed',
    borderColor: colors.controlBorder,
  },
  line: { alignSelf: 'stretch', flexDirection: 'row', justifyContent: 'space-between' },
  bar: { width: 48, height: 8, borderRadius: 4, backgroundColor: colors.border },
  longBar: { width: '45%' },
  centred: { textAlign: 'center' },
});
