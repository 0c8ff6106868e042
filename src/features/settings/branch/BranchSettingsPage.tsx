/*
 * Shows and edits the settings of the current branch. One form object is made here and handed to
 * every section, so they all work on the same draft. Switches save themselves through saveToggle,
 * while fields and choices go into the draft through change and wait for save in the footer. The
 * footer is there only while the draft differs from what is stored.
 */
import { router } from 'expo-router';
import Clock from 'lucide-react-native/icons/clock';
import Wand from 'lucide-react-native/icons/wand-sparkles';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { useHideDock } from '@/shell/dock/useHideDock';
import { RecordPage } from '@/shell/pages/RecordPage';
import {
  AutoSaveSwitchRow,
  Callout,
  ChoiceGroup,
  FormFooter,
  FormSkeleton,
  NavCard,
  Text,
} from '@/ui';
import { BranchSelectSections } from './components/BranchSelectSections';
import { ChannelPrintingSection } from './components/ChannelPrintingSection';
import { DayStartField } from './components/DayStartField';
import { OnlineConfirmation, QrOrdering, WhatsAppField } from './components/OrderingSections';
import { ToggleSections } from './components/ToggleSections';
import { ValueFieldsSections } from './components/ValueFieldsSections';
import { COMPLETION_MODES } from './settingOptions';
import { useBranchSettingsForm } from './useBranchSettingsForm';

/** What was typed for one branch never reaches another one. */
export function BranchSettingsPage() {
  // Without a current branch the id is an empty text, which still goes to the query and the key
  // below.
  const branchId = useCurrentBranchId() ?? '';
  // The key does the separating: another id makes React drop the whole subtree with its form state
  // and mount a new one.
  return <SettingsOfBranch key={branchId} branchId={branchId} />;
}

/**
 * Some parts depend on the form: the choice of who confirms online orders needs
 * acceptsOnlineOrders to be on, and the WhatsApp field needs canEditWhatsapp. A failure of the
 * form's query is told at the end of the body, apart from an error in loading, which RecordPage
 * gets with the stored query.
 */
function SettingsOfBranch({ branchId }: { branchId: string }) {
  // Call this once per page. A section that called the hook itself would not be working on the
  // form that the footer saves and that isDirty and isValid speak of here.
  const form = useBranchSettingsForm();
  // Only RecordPage uses this query, for the state of loading. The values on the screen come from
  // the form.
  const stored = useBranchSettings(branchId);
  useHideDock();
  return (
    <RecordPage
      title="Datos de sucursal"
      description={form.isDirty ? 'Cambios sin guardar' : 'Ajustes operativos'}
      query={stored}
      hasWork={form.isDirty}
      errorLabel="No se pudo cargar la configuración de la sucursal."
      skeleton={<FormSkeleton />}
      footer={
        form.isDirty ? (
          <FormFooter
            submitLabel="Guardar cambios"
            submitting={form.query.isSaving}
            submitDisabled={!form.isValid}
            onSubmit={() => void form.save()}
          />
        ) : null
      }
    >
      {() => (
        <>
          <Text variant="caption" tone="muted">
            Los interruptores se guardan al cambiarlos. Los campos y opciones se guardan con el
            botón inferior.
          </Text>
          <ToggleSections form={form} />
          <ValueFieldsSections form={form} />
          <BranchSelectSections form={form} />
          <ChoiceGroup
            label="Cierre de la venta pagada"
            value={form.fields.posOrderCompletionMode}
            options={COMPLETION_MODES}
            disabled={!form.editable}
            onChange={(posOrderCompletionMode) => form.change({ posOrderCompletionMode })}
          />
          <AutoSaveSwitchRow
            label="Fidelización"
            hint="Acumula puntos/cashback al cobrar. Los premios y la tasa se configuran en Fidelización."
            value={form.isOn('loyaltyEnabled')}
            disabled={!form.editable}
            onSave={(isOn) => form.saveToggle('loyaltyEnabled', isOn)}
          />
          {form.isOn('acceptsOnlineOrders') ? <OnlineConfirmation form={form} /> : null}
          <ChannelPrintingSection form={form} />
          {form.canEditWhatsapp ? <WhatsAppField form={form} /> : null}
          <QrOrdering form={form} />
          <DayStartField form={form} />
          <NavCard
            icon={Wand}
            title="Asistente de puesta a punto"
            description="Repasá local, ticket, IVA, pagos y más"
            onPress={() =>
              router.push({
                pathname: '/(app)/onboarding/branch-setup',
                params: { branchId, step: 'local' },
              })
            }
          />
          <NavCard
            icon={Clock}
            title="Horarios de atención"
            description="Ventanas de apertura por día"
            onPress={() => router.push('/settings/hours')}
          />
          {form.query.failure ? <Callout variant="danger" {...form.query.failure} /> : null}
        </>
      )}
    </RecordPage>
  );
}
