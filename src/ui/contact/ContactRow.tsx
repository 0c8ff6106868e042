/*
 * Lays out a phone number as a row of a card: icon and label on the left, the number and its
 * contact buttons on the right. The number and the optional message pass straight to
 * ContactButtons, which does the rest.
 */
import Phone from 'lucide-react-native/icons/phone';
import { StyleSheet, View } from 'react-native';
import { RowIcon } from '../card/RowIcon';
import { Text } from '../text/Text';
import { space } from '../tokens';
import { ContactButtons } from './ContactButtons';

type ContactRowProps = { label?: string; phone: string; message?: string };

export function ContactRow({ label = 'Teléfono', phone, message }: ContactRowProps) {
  return (
    <View style={styles.row}>
      <View style={styles.label}>
        <RowIcon icon={Phone} />
        <Text tone="muted">{label}</Text>
      </View>
      <View style={styles.contact}>
        <Text style={styles.phone}>{phone}</Text>
        <ContactButtons phone={phone} message={message} />
      </View>
    </View>
  );
}

/**
 * Once the row wraps, the number is alone on its line and `space-between` would leave it at the
 * left; the automatic margin holds it at the right.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    // With large letters the number gets a line of its own.
    flexWrap: 'wrap',
    columnGap: space.md,
    rowGap: space.xs,
    paddingVertical: 12,
  },
  label: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  contact: {
    flexShrink: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginLeft: 'auto',
  },
  phone: { flexShrink: 1 },
});
