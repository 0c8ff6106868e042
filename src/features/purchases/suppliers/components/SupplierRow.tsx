/*
 * Draws one supplier as a pressable that opens its page, with a chat button beside it. An inactive
 * supplier is dimmed, carries a badge in place of the delivery time and has no chat button, though
 * the column for it stays.
 */
import { router } from 'expo-router';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Supplier } from '@/domain/stock/suppliers/types';
import { Badge, ContactButtons, PressableScale, ProductMonogram, Text } from '@/ui';
import { colors, font, SWITCHED_OFF, space } from '@/ui/tokens';

/**
 * Because of memo, a row is drawn again only for another supplier object. A supplier changed in
 * place would go on showing its old values.
 */
export const SupplierRow = memo(function SupplierRow({ supplier }: { supplier: Supplier }) {
  const { id, name, phone, isActive, leadTimeDays } = supplier;
  // With || a blank string falls through just as null does: an empty contactName and a null email
  // give the phone, and without a phone the row says "Sin contacto".
  const contact = supplier.contactName || supplier.email || phone || 'Sin contacto';
  return (
    // The chat button stands beside the row's own: one can't lie within the other.
    <View style={[styles.row, !isActive && SWITCHED_OFF]}>
      <PressableScale
        role="button"
        aria-label={[name, contact, isActive ? null : 'inactivo'].filter(Boolean).join(', ')}
        onPress={() => router.push({ pathname: '/inventory/suppliers/[id]', params: { id } })}
        style={styles.supplier}
      >
        <ProductMonogram name={name} size={46} />
        <View style={styles.texts}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <View style={styles.facts}>
            <Text variant="caption" tone="muted" numberOfLines={2} style={styles.contact}>
              {contact}
            </Text>
            {isActive ? <LeadTime days={leadTimeDays} /> : <Badge label="Inactivo" />}
          </View>
        </View>
        <ChevronRight size={18} color={colors.textFaint} />
      </PressableScale>
      <View style={styles.chat}>
        {isActive && phone ? <ContactButtons phone={phone} actions={CHAT} /> : null}
      </View>
    </View>
  );
});

/**
 * Kept outside the component so that every render passes the same array. It may stand below its
 * use, since it is read only when a row is drawn.
 */
const CHAT = ['whatsapp'] as const;

/**
 * Only null and undefined hide the time: 0 is a value and gives "Entrega 0d".
 */
const LeadTime = ({ days }: { days: number | null }) =>
  days == null ? null : (
    <Text variant="caption" tone="muted">
      {`Entrega ${days}d`}
    </Text>
  );

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  supplier: {
    flex: 1,
    minWidth: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingVertical: space.md,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontWeight: font.weight.bold },
  facts: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  contact: { flex: 1 },
  // As wide in every row, so that the arrows stand in one line.
  chat: { width: 44 },
});
