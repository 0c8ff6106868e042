import Plus from 'lucide-react-native/icons/plus';
import type { ReactNode } from 'react';
import { HeaderAction } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { SubAppHeader } from '../header/SubAppHeader';

/** The page's "+". */
type NewRecord = {
  /** "Nueva categoría" */
  label: string;
  /** "Crear categoría": the button of an empty list, which has none without it. */
  emptyLabel?: string;
  onPress: () => void;
};

export type PageHeaderProps = {
  title: string;
  description?: string;
  /** The page's own buttons. A page that never has any shows those of its app. */
  actions?: ReactNode;
  /** False for people who may not add anything. */
  create?: NewRecord | false;
  /** For pages with steps of their own: takes the place of going back. */
  onBackPress?: () => void;
};

export function PageHeader({ actions, create, ...texts }: PageHeaderProps) {
  const { isLow } = useBreakpoint();
  const isPlain = actions === undefined && create === undefined;
  const ownActions =
    actions || create ? (
      <>
        {actions}
        {create ? (
          <HeaderAction icon={Plus} label={create.label} primary onPress={create.onPress} />
        ) : null}
      </>
    ) : null;
  return <SubAppHeader {...texts} compact={isLow} actions={isPlain ? undefined : ownActions} />;
}
