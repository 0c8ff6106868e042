/*
 * Lays out one step of the branch set-up: progress and exits on top, then the heading, the step's
 * own content and the footer buttons. It holds no step state; the wizard says where one stands,
 * and the page decides what going on means. Moves pass through guards here, which ignore taps
 * right after a change of step and, for going back, skipping and jumping, also while a save runs.
 * A guard reads the values of the current render, so it must be built anew on each one.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { BareFormPage } from '@/shell/pages/BareFormPage';
import { useDeviceBack } from '@/shell/useDeviceBack';
import { Badge, Button, FormFooter, StepIndicator, Text, useAppColor } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { PageHeading } from '@/ui/screen/PageHeading';
import { space } from '@/ui/tokens';
import { CloseButton } from './CloseButton';
import { STEP_ICONS } from './stepIcons';
import type { BranchSetupWizard } from './useBranchSetupWizard';

type WizardFrameProps = {
  wizard: BranchSetupWizard;
  onNext: () => void;
  nextDisabled?: boolean;
  /**
   * Holds back the moves to other steps while a save runs.
   */
  submitting?: boolean;
  /** Missing where the step can't be left out. */
  onSkip?: () => void;
  /**
   * Not held back by a running save, so the page has to cope with being left in the middle of one.
   */
  onClose: () => void;
  children: ReactNode;
};

export function WizardFrame({
  wizard,
  onNext,
  nextDisabled,
  submitting,
  onSkip,
  onClose,
  children,
}: WizardFrameProps) {
  // A second tap would leave a step out that nobody has seen.
  const hasJustMoved = useChangedJustNow(wizard.stepKey);
  const { isFirst, isLast } = wizard;
  // Undefined on the first step, where there is nothing to go back to. The footer and the device's
  // back button share this function, so both obey the same guard.
  const goBack = isFirst ? undefined : () => !hasJustMoved && !submitting && wizard.goBack();
  useDeviceBack(goBack);
  // Stays undefined where onSkip is missing, as Place shows its button only when it gets a
  // function.
  const skip = onSkip && (() => !hasJustMoved && !submitting && onSkip());
  return (
    <BareFormPage
      scrollResetKey={wizard.stepKey}
      footer={
        <FormFooter
          submitLabel={isLast ? 'Terminar' : 'Siguiente'}
          submitting={submitting}
          submitDisabled={nextDisabled}
          onSubmit={() => !hasJustMoved && onNext()}
          cancelLabel="Atrás"
          onCancel={goBack}
        />
      }
    >
      <Place
        wizard={wizard}
        // The end of a save moves on from its own step.
        onGoTo={(key) => !submitting && wizard.goTo(key)}
        onSkip={skip}
        onClose={onClose}
      />
      {isLast ? null : <StepHeading wizard={wizard} />}
      {children}
    </BareFormPage>
  );
}

/**
 * Takes the key of a step, while StepIndicator reports an index; Place translates between them.
 */
type PlaceProps = Pick<WizardFrameProps, 'wizard' | 'onSkip' | 'onClose'> & {
  onGoTo: (key: string) => void;
};

/** Where in the set-up one stands: two lines, or a single one on a turned phone. */
function Place({ wizard, onGoTo, onSkip, onClose }: PlaceProps) {
  // On a low screen the branch name takes the place of the spacer and the cross moves to the end
  // of the same line, which saves a row.
  const { isLow } = useBreakpoint();
  const { steps, currentIndex, isLast } = wizard;
  const name = (
    <Text variant="caption" tone="muted" numberOfLines={1} style={styles.grow}>
      {wizard.status?.branchName}
    </Text>
  );
  const close = <CloseButton onPress={onClose} />;
  return (
    <View>
      {isLow ? null : (
        <View style={styles.line}>
          {name}
          {close}
        </View>
      )}
      <View style={styles.line}>
        <Text variant="caption" tone="muted">
          Paso {currentIndex + 1} de {steps.length}
        </Text>
        <Badge label={isLast ? 'Último paso' : wizard.step.essential ? 'Esencial' : 'Opcional'} />
        {isLow ? name : <View style={styles.grow} />}
        {onSkip ? (
          <Button
            title="Saltar por ahora"
            variant="ghost"
            size="md"
            fullWidth={false}
            style={styles.skip}
            onPress={onSkip}
          />
        ) : null}
        {isLow ? close : null}
      </View>
      <StepIndicator
        compact
        labels="none"
        steps={steps.map(({ key, title }) => ({ id: key, label: title, icon: STEP_ICONS[key] }))}
        currentIndex={currentIndex}
        onGoTo={(index) => onGoTo(steps[index]?.key ?? '')}
      />
    </View>
  );
}

/**
 * Left out on the last step, so that step's content has to bring any heading it needs.
 */
function StepHeading({ wizard: { step } }: { wizard: BranchSetupWizard }) {
  const appColor = useAppColor();
  const Glyph = STEP_ICONS[step.key];
  return (
    <View>
      <View style={styles.line}>
        <PageHeading title={step.title} variant="heading" style={styles.grow} />
        <Glyph size={26} color={appColor} />
      </View>
      <Text tone="muted">{step.hint}</Text>
    </View>
  );
}

/**
 * The minimum height keeps a line equally tall whether or not it holds a button.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm, minHeight: 44 },
  grow: { flex: 1 },
  skip: { paddingHorizontal: space.xs },
});
