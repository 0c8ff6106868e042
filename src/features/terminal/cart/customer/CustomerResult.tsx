/*
 * Shows one customer of a search as a card: name, contact details, and a check with an accented
 * border when it is the one on the sale. The card holds no state; the caller says whether it is
 * current and what a press does. The contact buttons stand beside the pressable area and not
 * inside it, so that reaching for them does not pick the customer.
 */
import Check from 'lucide-react-native/icons/check';
import UserRound from 'lucide-react-native/icons/user-round';
import { StyleSheet, View } from 'react-native';
import { customerDisplayName } from '@/domain/guests/customers/customerDisplayName';
import type { Customer } from '@/domain/guests/customers/types';
import { ContactButtons, Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space } from '@/ui/tokens';

/** Keeps a phone number on one line. */
const NO_BREAK = '\u00a0';

type CustomerResultProps = { customer: Customer; isCurrent: boolean; onPress: () => void };

export function CustomerResult({ customer, isCurrent, onPress }: CustomerResultProps) {
  const appColor = useAppColor();
  const { email, phone } = customer;
  const name = customerDisplayName(customer);
  // Missing details are filtered out before the join, so the dot stands only between two that
  // exist: with no email and the phone '099 123', the caption is just the phone.
  return (
    <View style={[styles.card, isCurrent && { borderColor: appColor }]}>
      <Pressable
        role="button"
        aria-label={name}
        aria-selected={isCurrent}
        aria-pressed={isCurrent}
        onPress={onPress}
        style={({ pressed }) => [styles.customer, pressed && styles.pressed]}
      >
        <UserRound size={20} color={isCurrent ? appColor : colors.textMuted} />
        <View style={styles.texts}>
          <Text style={styles.name}>{name}</Text>
          <Text variant="caption" tone="muted">
            {[email, phone?.replaceAll(' ', NO_BREAK)].filter(Boolean).join(' · ')}
          </Text>
        </View>
        {isCurrent ? <Check size={18} color={appColor} /> : null}
      </Pressable>
      {phone ? <ContactButtons phone={phone} actions={['whatsapp']} /> : null}
    </View>
  );
}

/**
 * The card has its border in either state and only the colour changes, so selecting a customer
 * does not shift the row.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingRight: space.lg,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  customer: {
    flex: 1,
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingLeft: space.lg,
    paddingVertical: space.md,
    borderRadius: radius.md,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  name: { fontWeight: font.weight.bold },
  pressed: { opacity: 0.7 },
});
