/*
 * Lets the user open the online store for a branch and set how its orders are approved and paid.
 * Access is checked first, then loading, and the detailed settings appear only while online orders
 * are accepted. All edits go through the step state, and its isSaving flag locks the inputs
 * meanwhile.
 */
import Banknote from 'lucide-react-native/icons/banknote';
import Globe from 'lucide-react-native/icons/globe';
import MessageCircle from 'lucide-react-native/icons/message-circle';
import { useBranch } from '@/domain/branches/branchQueries';
import { PublicUrlCard } from '@/domain/online-store/website/PublicUrlCard';
import { useWebsiteConfig } from '@/domain/online-store/website/websiteQueries';
import { Callout, ChoiceGroup, FormSection, FormSkeleton, SwitchRow, Text, TextField } from '@/ui';
import { OnlinePreview } from '../previews/OnlinePreview';
import { OnlineMethodCard } from './OnlineMethodCard';
import { ONLINE_CONFIRM_MODES } from './onlineStep';
import type { OnlineStepState } from './useBranchSetupOnlineStep';

type OnlineStepProps = { step: OnlineStepState; branchId: string };

/**
 * The order of the two early returns matters: a role that can't manage the store gets its
 * explanation at once, whether or not the step's data is hydrated.
 */
export function OnlineStep({ step, branchId }: OnlineStepProps) {
  if (!step.canManage) {
    return (
      <Callout
        title="Esta parte la configura quien administra la tienda online"
        description="Tu rol no puede cambiar los pedidos por internet. Podés seguir con el resto de la configuración."
      />
    );
  }
  if (!step.hydrated) return <FormSkeleton />;
  return (
    <>
      <OnlinePreview enabled={step.accepts} />
      <FormSection icon={Globe} title="Tu tienda online">
        <SwitchRow
          label="Recibir pedidos por internet"
          hint="Tus clientes piden desde tu página y vos los ves acá."
          value={step.accepts}
          disabled={step.isSaving}
          onValueChange={step.setAccepts}
        />
      </FormSection>
      {step.accepts ? <OpenStore step={step} branchId={branchId} /> : null}
    </>
  );
}

/**
 * Being a separate component, this one mounts only when orders are accepted, so its website and
 * branch queries aren't used while the switch is off. Until the branch arrives, the address card
 * gets a null slug.
 */
function OpenStore({ step, branchId }: OnlineStepProps) {
  // Neither query blocks the rest of the section. The approval mode, payment rows and WhatsApp
  // number come from the step, and each card's change is completed with its method id before
  // reaching setChannel. The closing warning follows sinMetodoOnline and doesn't prevent any edit.
  const { data: website } = useWebsiteConfig();
  const { data: branch } = useBranch(branchId);
  return (
    <>
      <PublicUrlCard config={website} branchSlug={branch?.slug ?? null} />
      <ChoiceGroup
        label="¿QUIÉN APRUEBA CADA PEDIDO?"
        value={step.mode}
        options={ONLINE_CONFIRM_MODES}
        disabled={step.isSaving}
        onChange={step.setMode}
      />
      <FormSection icon={Banknote} title="Pagos online">
        <Text variant="caption" tone="muted">
          Retiro y delivery se eligen por separado: podés aceptar efectivo al retirar y no al
          delivery.
        </Text>
        {step.rows.map((row) => (
          <OnlineMethodCard
            key={row.posPaymentMethodId}
            row={row}
            disabled={step.isSaving}
            onChange={(channel, isOn) => step.setChannel(row.posPaymentMethodId, channel, isOn)}
          />
        ))}
      </FormSection>
      <FormSection icon={MessageCircle} title="Ayuda con los pedidos">
        <TextField
          label="WhatsApp de la sucursal"
          placeholder="+56 9 8765 4321"
          keyboardType="phone-pad"
          autoCapitalize="none"
          editable={!step.isSaving}
          value={step.whatsapp}
          onChangeText={step.setWhatsapp}
        />
        <Text variant="caption" tone="muted">
          Es a donde tus clientes mandan el comprobante de una transferencia y preguntan por su
          pedido. Sin esto no podés ofrecer transferencia.
        </Text>
      </FormSection>
      {step.sinMetodoOnline ? (
        <Callout
          variant="warning"
          title="Tu tienda no tendría forma de cobrar"
          description="Dejaste los pedidos online activados pero ningún método habilitado. El cliente va a llegar al final y no va a poder pagar."
        />
      ) : null}
    </>
  );
}
