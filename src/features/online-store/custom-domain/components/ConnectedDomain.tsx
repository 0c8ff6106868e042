/*
 * Leads a domain through ownership, DNS and certificate, showing the step that is open. The status
 * is turned into a rank that picks the step, and its button runs the matching check through the
 * manager. The answer replaces the cached domain, which comes back as a new prop and opens the
 * next step.
 */
import { StyleSheet } from 'react-native';
import { Button, Callout, confirmDestructive, Text } from '@/ui';
import { font } from '@/ui/tokens';
import type { CustomDomain } from '../customDomainQueries';
import { type DomainCheck, domainRank } from '../domainProgress';
import type { useCustomDomainManagerState } from '../useCustomDomainManagerState';
import { DnsStep } from './DnsStep';
import { DomainProgress } from './DomainProgress';

type ConnectedDomainProps = {
  domain: CustomDomain;
  /**
   * Handed down by the card instead of calling the hook again here: a second call would have
   * pending flags of its own, and the card would not see that a check is running.
   */
  manager: ReturnType<typeof useCustomDomainManagerState>;
  canEdit: boolean;
};

/** The way of a domain until customers can enter through it. */
export function ConnectedDomain({ domain, manager, canEdit }: ConnectedDomainProps) {
  const { customDomain, status, sslProvisioned, isApex, note } = domain;
  const { busy, isChecking, isRemoving, run, handleRemove } = manager;
  // PENDING and any unknown status rank 0 and open step 1, OWNERSHIP_VERIFIED ranks 1 and opens
  // step 2, and from 2 on the certificate is what is left. With rank 1 the ownership record is
  // hidden and the CNAME record shown. The first two steps also need their record: without it both
  // the instructions and the button are left out.
  const rank = domainRank(status);
  // The spinner turns just on the check that runs, while `busy` blocks the buttons during any
  // action of the manager. Without the right to edit these buttons stay visible but disabled,
  // whereas the one that removes the domain is absent.
  const checkButton = (title: string, check: DomainCheck) => (
    <Button
      title={title}
      variant="secondary"
      size="md"
      loading={isChecking(check)}
      disabled={!canEdit || busy}
      onPress={() => run(check)}
    />
  );
  // The success message rests on the certificate flag alone, whatever the rank, and so does hiding
  // the HTTPS step.
  return (
    <>
      <Text selectable style={styles.domain}>
        {customDomain}
      </Text>
      <DomainProgress rank={rank} sslReady={sslProvisioned} />
      {rank < 1 && domain.ownershipRecord ? (
        <>
          <DnsStep
            title="Paso 1 de 3 · Probá que el dominio es tuyo"
            text="Creá este registro TXT en tu proveedor de DNS y después tocá Verificar."
            record={domain.ownershipRecord}
          />
          {checkButton('Verificar propiedad', 'ownership')}
        </>
      ) : null}
      {rank === 1 && domain.cnameRecord ? (
        <>
          <DnsStep
            title="Paso 2 de 3 · Apuntá el dominio a Kova"
            text="Creá este registro y después tocá Verificar. Puede tardar unos minutos en propagarse."
            record={domain.cnameRecord}
          />
          {checkButton('Verificar DNS', 'dns')}
        </>
      ) : null}
      {rank >= 2 && !sslProvisioned ? (
        <>
          <Text variant="caption" tone="muted">
            Falta el certificado HTTPS. Se emite solo la primera vez que alguien entra a tu dominio;
            si tarda, tocá para comprobarlo.
          </Text>
          {checkButton('Comprobar HTTPS', 'ssl')}
        </>
      ) : null}
      {sslProvisioned ? (
        <Callout
          variant="success"
          title="Tu dominio está andando"
          description={`Tus clientes ya pueden entrar por ${customDomain} con HTTPS.`}
        />
      ) : null}
      {isApex && note ? (
        <Callout variant="warning" title="Dominio sin www" description={note} />
      ) : null}
      {canEdit ? (
        <Button
          title="Quitar dominio"
          variant="dangerText"
          size="md"
          loading={isRemoving}
          disabled={busy}
          onPress={() =>
            confirmDestructive({
              title: 'Quitar dominio',
              message:
                'Tu tienda deja de responder en ese dominio y vuelve a la dirección de Kova. Los enlaces ya compartidos con el dominio propio dejan de abrir.',
              confirmLabel: 'Quitar',
              onConfirm: handleRemove,
            })
          }
        />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({ domain: { fontWeight: font.weight.bold } });
