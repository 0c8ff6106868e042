/*
 * Frames a product form with a header, a column of limited width and an optional footer. The
 * access level for the given resource decides what appears: hidden puts a warning in place of both
 * form and footer, view adds a read-only note above the form, and edit shows the form alone. The
 * result of the unsaved-work hook is made once here and handed down by context, so the children
 * share the same one.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AccessScope, type ResourceName, useAccess } from '@/core/permissions/accessLevels';
import { useHideDock } from '@/shell/dock/useHideDock';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import { useUnsavedPage } from '@/shell/pages/useUnsavedPage';
import type { ScreenQuickAction } from '@/shell/quick-actions/useQuickActions';
import { useQuickActions } from '@/shell/quick-actions/useQuickActions';
import { Callout, Screen } from '@/ui';
import { TypedWorkContext } from '@/ui/sheet/typedWork';
import { space } from '@/ui/tokens';

const WIDEST_COLUMN = 620;
/**
 * Added to the bottom inset as padding under the column, so that the last field can scroll clear
 * of the footer. A taller footer needs a larger number here.
 */
const FOOTER_HEIGHT = 128;
const KEYBOARD_CLEARANCE = 120;
/**
 * One shared array keeps its identity between renders, so the hook isn't handed a new list each
 * time.
 */
const NO_ACTIONS: readonly ScreenQuickAction[] = [];

type ProductFormScreenProps = {
  resource: ResourceName;
  title: string;
  description?: string;
  onBackPress?: () => void;
  footer?: ReactNode;
  /** Unsaved changes, where not all of them are typed into fields. */
  hasWork?: boolean;
  /** Every new value shows the top of the form. */
  resetKey?: string | number;
  children: ReactNode;
};

/** The frame of everything that a product is written into: nothing floats over it but its own footer. */
export function ProductFormScreen({
  resource,
  title,
  description,
  onBackPress,
  footer,
  hasWork,
  resetKey,
  children,
}: ProductFormScreenProps) {
  // All hooks run before anything branches on access, because React needs the same hooks in the
  // same order on each render.
  const access = useAccess(resource);
  const { bottom } = useSafeAreaInsets();
  // Only a user with edit access can have work to lose, so the other levels pass false.
  const work = useUnsavedPage(access === 'edit', hasWork);
  useHideDock();
  useQuickActions(NO_ACTIONS);
  return (
    <Screen
      reserveDock={false}
      scrollResetKey={resetKey}
      keyboardFocusClearance={KEYBOARD_CLEARANCE}
      contentStyle={[styles.column, { paddingBottom: FOOTER_HEIGHT + bottom }]}
      header={
        <SubAppHeader
          title={title}
          description={description}
          onBackPress={onBackPress}
          // The app's own button would start another product over this one.
          actions={null}
        />
      }
      footer={access === 'hidden' ? null : footer}
    >
      {access === 'hidden' ? (
        <Callout
          variant="warning"
          title="Sin permiso"
          description="Tu rol no puede ver el catálogo."
        />
      ) : (
        <AccessScope resource={resource}>
          {access === 'view' ? (
            <Callout
              title="Solo lectura"
              description="Podés recorrer los datos del producto, pero no modificarlos."
            />
          ) : null}
          <TypedWorkContext value={work}>{children}</TypedWorkContext>
        </AccessScope>
      )}
    </Screen>
  );
}

const styles = StyleSheet.create({
  column: {
    width: '100%',
    maxWidth: WIDEST_COLUMN + 2 * space.lg,
    alignSelf: 'center',
    gap: space.lg,
  },
});
