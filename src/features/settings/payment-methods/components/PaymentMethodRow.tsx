/*
 * Draws one payment method as a row with an icon for its type and a badge for its status. Colour,
 * dimming and the spoken label all follow `isActive`, so a method called "Efectivo" is read out as
 * "Efectivo, activo".
 */
import Banknote from 'lucide-react-native/icons/banknote';
import CircleDollarSign from 'lucide-react-native/icons/circle-dollar-sign';
import CreditCard from 'lucide-react-native/icons/credit-card';
import Landmark from 'lucide-react-native/icons/landmark';
import Smartphone from 'lucide-react-native/icons/smartphone';
import { tenderKind } from '@/domain/sales/payments/tender/tenderKinds';
import type { PosPaymentMethod } from '@/domain/sales/payments/types';
import { Badge, IconRow } from '@/ui';
import type { Icon } from '@/ui/icon';
import { colors } from '@/ui/tokens';

/**
 * Keyed by plain string because the type comes from the server. A type without an entry, such as
 * OTHER, finds undefined and gets the dollar sign through the `??` at the lookup.
 */
const ICONS: Readonly<Record<string, Icon>> = {
  CASH: Banknote,
  CARD: CreditCard,
  CREDIT: CreditCard,
  DEBIT: CreditCard,
  TRANSFER: Landmark,
  WALLET: Smartphone,
  APP: Smartphone,
};

type PaymentMethodRowProps = {
  method: PosPaymentMethod;
  /** Missing for people who only read. */
  onPress?: () => void;
};

export function PaymentMethodRow({ method, onPress }: PaymentMethodRowProps) {
  const { name, type, isActive } = method;
  const status = isActive ? 'Activo' : 'Inactivo';
  const tone = isActive ? colors.success : colors.textFaint;
  return (
    <IconRow
      icon={ICONS[type] ?? CircleDollarSign}
      tone={tone}
      title={name}
      titleLines={2}
      subtitle={tenderKind(type).label}
      trailing={<Badge label={status} color={tone} />}
      dimmed={!isActive}
      onPress={onPress}
      accessibilityLabel={`${name}, ${status.toLowerCase()}`}
    />
  );
}
