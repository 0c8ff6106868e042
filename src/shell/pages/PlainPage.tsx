import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Screen } from '@/ui';
import { space } from '@/ui/tokens';
import { useHideDock } from '../dock/useHideDock';
import { PageHeader, type PageHeaderProps } from './PageHeader';
import { pageColumn, useHeaderSpace } from './pageLayout';

type PlainPageProps = PageHeaderProps & {
  /** Such as `FormFooter`. The dock makes room for it. */
  footer?: ReactNode;
  pulling?: { refreshing: boolean; onRefresh: () => void };
  /** Every new value shows the top of the page. */
  scrollResetKey?: string;
  /** The sections, one below the other, and sheets. */
  children: ReactNode;
};

/** How far a field stays above the keyboard, with the button that sends it. */
const KEYBOARD_CLEARANCE = 96;
const FOOTER_HEIGHT = 112;

/** A page of sections: a form, settings, one record. */
export function PlainPage({
  footer,
  pulling,
  scrollResetKey,
  children,
  ...header
}: PlainPageProps) {
  const { headerSpace } = useHeaderSpace();
  const { bottom } = useSafeAreaInsets();
  return (
    <Screen
      header={<PageHeader {...header} />}
      footer={footer ? <Footer>{footer}</Footer> : null}
      contentStyle={[
        pageColumn,
        styles.sections,
        { paddingTop: headerSpace },
        Boolean(footer) && { paddingBottom: bottom + FOOTER_HEIGHT },
      ]}
      keyboardFocusClearance={KEYBOARD_CLEARANCE}
      scrollResetKey={scrollResetKey}
      {...pulling}
    >
      {children}
    </Screen>
  );
}

function Footer({ children }: { children: ReactNode }) {
  useHideDock();
  return <View style={[pageColumn, styles.footer]}>{children}</View>;
}

const styles = StyleSheet.create({
  sections: { gap: space.xl },
  footer: { pointerEvents: 'box-none' },
});
