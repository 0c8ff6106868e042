/*
 * Maps each key of the branch setup to the icon that stands for it.
 */
import Clock from 'lucide-react-native/icons/clock';
import Globe from 'lucide-react-native/icons/globe';
import PartyPopper from 'lucide-react-native/icons/party-popper';
import Percent from 'lucide-react-native/icons/percent';
import Printer from 'lucide-react-native/icons/printer';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import Store from 'lucide-react-native/icons/store';
import UtensilsCrossed from 'lucide-react-native/icons/utensils-crossed';
import Wallet from 'lucide-react-native/icons/wallet';
import type { BranchSetupStepKey } from '@/domain/branches/setup/branchSetupSteps';
import type { Icon } from '@/ui/icon';

/**
 * The Record type demands an entry for every BranchSetupStepKey, so adding a step to that type
 * without an icon here fails type checking rather than leaving a step with no picture.
 */
export const STEP_ICONS: Record<BranchSetupStepKey, Icon> = {
  local: Store,
  identity: ReceiptText,
  tax: Percent,
  payments: Wallet,
  service: UtensilsCrossed,
  online: Globe,
  hours: Clock,
  printer: Printer,
  done: PartyPopper,
};
