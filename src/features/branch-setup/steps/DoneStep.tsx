/*
 * Closes the branch setup with a summary of the steps and shortcuts to the next tasks. Progress,
 * steps and navigation all come from the wizard: a row for an unfinished step leads back to it
 * through goTo. The shortcuts leave the wizard through the router, and the one for the till first
 * changes the active branch to the one just set up.
 */
import { router } from 'expo-router';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Package from 'lucide-react-native/icons/package';
import UserPlus from 'lucide-react-native/icons/user-plus';
import Wallet from 'lucide-react-native/icons/wallet';
import { StyleSheet, View } from 'react-native';
import { changeBranch } from '@/core/session/changeBranch';
import type { ResolvedBranchSetupStep } from '@/domain/branches/setup/branchSetupSteps';
import { Card, NavCard, Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { PageHeading } from '@/ui/screen/PageHeading';
import { colors, space } from '@/ui/tokens';
import type { BranchSetupWizard } from '../useBranchSetupWizard';
import { ReadyIllustration } from './ReadyIllustration';
import { StepMark } from './StepMark';

/**
 * The 'done' step is this very screen, so it is filtered out of the summary. The count in the
 * heading comes from wizard.progress and isn't computed from the rows shown.
 */
export function DoneStep({ wizard }: { wizard: BranchSetupWizard }) {
  const { progress, steps } = wizard;
  return (
    <>
      <View style={styles.head}>
        <ReadyIllustration />
        <PageHeading title="¡Tu sucursal está lista!" variant="heading" style={styles.centred} />
        <Text tone="muted" style={styles.centred}>
          {progress.done} de {progress.total} configuraciones listas.
        </Text>
      </View>
      <Card style={styles.summary}>
        <Text variant="label" tone="muted">
          Resumen de configuración
        </Text>
        {steps
          .filter(({ key }) => key !== 'done')
          .map((step) => (
            <SummaryRow key={step.key} step={step} onOpen={() => wizard.goTo(step.key)} />
          ))}
      </Card>
      <FirstThingsToDo branchId={wizard.branchId} />
    </>
  );
}

function FirstThingsToDo({ branchId }: { branchId: string }) {
  const color = useAppColor();
  return (
    <View style={styles.cards}>
      <Text variant="label" tone="muted">
        Seguí con tu negocio
      </Text>
      <NavCard
        icon={Package}
        tone={color}
        title="Cargar primer producto"
        description="Sin catálogo no hay qué vender"
        onPress={() => router.push('/(app)/catalog/new')}
      />
      <NavCard
        icon={Wallet}
        tone={color}
        title="Abrir caja"
        description="Registrá el fondo para empezar a cobrar"
        onPress={() => openTill(branchId)}
      />
      <NavCard
        icon={UserPlus}
        tone={color}
        title="Invitar a tu equipo"
        description="Sumá cajeros y meseros"
        onPress={() => router.push('/(app)/team/invitations')}
      />
    </View>
  );
}

/** The till is that of the active branch, which may be another one. */
function openTill(branchId: string) {
  // The branch change is started before the navigation, but its result isn't awaited, so the till
  // screen can open while the change is still under way.
  void changeBranch(branchId);
  router.push('/(app)/pos-session');
}

type SummaryRowProps = { step: ResolvedBranchSetupStep; onOpen: () => void };

/**
 * Only a done of exactly false makes the row a button with a hint. The test is strict because done
 * may also hold a value that is neither true nor false.
 */
function SummaryRow({ step: { title, hint, done }, onOpen }: SummaryRowProps) {
  // Such a third value gives a plain row in the default tone, while true gives a muted one. A
  // truthiness test would wrongly offer those steps as pending.
  if (done !== false) {
    return (
      <View style={styles.row}>
        <StepMark done={done} />
        <Text tone={done ? 'muted' : 'default'} style={styles.texts}>
          {title}
        </Text>
      </View>
    );
  }
  // The label names the action and the step, since the title alone wouldn't tell a screen reader
  // user that pressing opens it.
  return (
    <Pressable
      role="button"
      aria-label={`Completar ${title}`}
      onPress={onOpen}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <StepMark done={false} />
      <View style={styles.texts}>
        <Text>{title}</Text>
        <Text variant="caption" tone="muted">
          {hint}
        </Text>
      </View>
      <ChevronRight size={18} color={colors.textFaint} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: space.sm },
  centred: { textAlign: 'center' },
  cards: { gap: space.md },
  summary: { gap: space.xs },
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: space.md },
  texts: { flex: 1 },
  pressed: { opacity: 0.7 },
});
