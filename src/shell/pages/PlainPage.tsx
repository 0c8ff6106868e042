import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Screen } from '@/ui';
import { TypedWorkContext } from '@/ui/sheet/typedWork';
import type { UnsavedQuestion } from '@/ui/sheet/useUnsavedWork';
import { space } from '@/ui/tokens';
import { useHideDock } from '../dock/useHideDock';
import { PageHeader, type PageHeaderProps } from './PageHeader';
import { pageColumn, useHeaderSpace } from './pageLayout';
import { useUnsavedPage } from './useUnsavedPage';

type PlainPageProps = PageHeaderProps & {
  /** Such as `FormFooter`. The dock makes room for it. */
  footer?: ReactNode;
  pulling?: { refreshing: boolean; onRefresh: () => void };
  /** Asks before typed work is lost. As a rule, what has a footer does. */
  isForm?: boolean;
  /** Unsaved changes, where not all of them are typed into fields. */
  hasWork?: boolean;
  /** Takes the place of the usual one. */
  unsavedQuestion?: UnsavedQuestion;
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
  hasWork = false,
  isForm = Boolean(footer) || hasWork,
  unsavedQuestion,
  scrollResetKey,
  children,
  ...header
}: PlainPageProps) {
  const { headerSpace } = useHeaderSpace();
  const { bottom } = useSafeAreaInsets();
  /** It grows with a note on what went wrong. */
  const [footerHeight, setFooterHeight] = useState(0);
  const work = useUnsavedPage(isForm, hasWork, unsavedQuestion);
  return (
    <TypedWorkContext value={work}>
      <Screen
        header={<PageHeader {...header} />}
        footer={footer ? <Footer onHeight={setFooterHeight}>{footer}</Footer> : null}
        contentStyle={[
          pageColumn,
          styles.sections,
          { paddingTop: headerSpace },
          Boolean(footer) && {
            paddingBottom: Math.max(bottom + FOOTER_HEIGHT, footerHeight + space.lg),
          },
        ]}
        keyboardFocusClearance={KEYBOARD_CLEARANCE}
        scrollResetKey={scrollResetKey}
        {...pulling}
      >
        {children}
      </Screen>
    </TypedWorkContext>
  );
}

type FooterProps = { onHeight: (height: number) => void; children: ReactNode };

function Footer({ onHeight, children }: FooterProps) {
  useHideDock();
  return (
    <View
      onLayout={({ nativeEvent }) => onHeight(nativeEvent.layout.height)}
      style={[pageColumn, styles.footer]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  sections: { gap: space.xl },
  footer: { pointerEvents: 'box-none' },
});
