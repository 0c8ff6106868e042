/*
 * Decides how the status of a courier or a delivery looks: label, colour and icon for the first, a
 * colour alone for the second. Both lookups fall back to the faint text colour for a status
 * without an entry.
 */
import Bike from 'lucide-react-native/icons/bike';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import CircleHelp from 'lucide-react-native/icons/circle-question-mark';
import PowerOff from 'lucide-react-native/icons/power-off';
import type { Courier, DeliveryAssignment } from '@/domain/orders/couriers/types';
import type { Icon } from '@/ui/icon';
import { colors } from '@/ui/tokens';

type StatusLook = { label: string; color: string; icon: Icon };

/**
 * The full `Record` makes the type checker ask for an entry when `Courier['status']` gains a
 * value.
 */
export const COURIER_STATUS_META: Readonly<Record<Courier['status'], StatusLook>> = {
  AVAILABLE: { label: 'Disponible', color: colors.success, icon: CircleCheck },
  BUSY: { label: 'En una entrega', color: colors.warning, icon: Bike },
  OFFLINE: { label: 'Desconectado', color: colors.textFaint, icon: PowerOff },
};

/** A status that the service may add later shows as it is. */
export const courierStatusLook = (status: Courier['status']): StatusLook =>
  COURIER_STATUS_META[status] ?? { label: status, color: colors.textFaint, icon: CircleHelp };

/**
 * Being `Partial`, it may lack a status without a type error; `deliveryColor` then answers with
 * the faint colour.
 */
const DELIVERY_COLORS: Partial<Record<DeliveryAssignment['status'], string>> = {
  ASSIGNED: colors.warning,
  PICKED_UP: colors.info,
  EN_ROUTE: colors.info,
  FAILED: colors.danger,
};

export const deliveryColor = (status: DeliveryAssignment['status']) =>
  DELIVERY_COLORS[status] ?? colors.textFaint;
