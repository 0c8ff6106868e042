/*
 * Builds the checklist of a new business from the summary, the product count and the branch's
 * set-up status. Any of the three may still be unknown, and the list keeps its five steps in the
 * same order all the same. What is unknown counts as not done.
 */
import FolderTree from 'lucide-react-native/icons/folder-tree';
import Store from 'lucide-react-native/icons/store';
import UserPlus from 'lucide-react-native/icons/user-plus';
import UtensilsCrossed from 'lucide-react-native/icons/utensils-crossed';
import Wallet from 'lucide-react-native/icons/wallet';
import {
  type BranchSetupStatus,
  essentialsComplete,
} from '@/domain/branches/setup/branchSetupSteps';
import type { HomeSummary } from '@/domain/reports/homeSummaryQuery';
import type { Icon } from '@/ui/icon';

export type OnboardingStep = {
  key: string;
  label: string;
  hint: string;
  icon: Icon;
  href: string;
  done: boolean;
};

/**
 * Either is enough: a recorded completion, or the essentials being there without one.
 */
export const isSetUp = (status: BranchSetupStatus) =>
  status.setupCompletedAt != null || essentialsComplete(status);

/** What a new business does first. Of some steps nobody can tell whether they are done. */
export function buildOnboardingSteps(
  summary: HomeSummary | undefined,
  productCount: number | null,
  setup: BranchSetupStatus | undefined,
): OnboardingStep[] {
  // The set-up status goes first, then the summary. With neither, the link below goes without a
  // branch.
  const branchId = setup?.branchId ?? summary?.branchId;
  // Categories and team have no source to tell their state, so they stay open. An unknown product
  // count is null, which Number turns into 0, and so reads as no product yet.
  return [
    {
      key: 'setup',
      label: 'Configurá tu sucursal',
      hint: 'Dirección, ticket, IVA y cómo te pagan.',
      icon: Store,
      href: `/onboarding/branch-setup${branchId ? `?branchId=${branchId}` : ''}`,
      done: Boolean(setup && isSetUp(setup)),
    },
    {
      key: 'catalog',
      label: 'Cargá tu primer producto',
      hint: 'Sin catálogo no hay qué vender.',
      icon: UtensilsCrossed,
      href: '/catalog/new',
      done: Number(productCount) > 0,
    },
    {
      key: 'categories',
      label: 'Organizá en categorías',
      hint: 'Agrupá el menú para vender más rápido.',
      icon: FolderTree,
      href: '/catalog/categories',
      done: false,
    },
    {
      key: 'team',
      label: 'Sumá a tu equipo',
      hint: 'Invitá a cajeros y meseros.',
      icon: UserPlus,
      href: '/team/invitations',
      done: false,
    },
    {
      key: 'cash',
      label: 'Abrí la caja',
      hint: 'Registrá el fondo para empezar a cobrar.',
      icon: Wallet,
      href: '/pos-session',
      done: Boolean(summary?.cashSession),
    },
  ];
}
