/*
 * Shows the state of the business's domain and lets a new one be entered. The query decides what
 * appears: a placeholder while loading, a retry on failure, the steps of a domain that is set, or
 * the field to connect one. State and actions live in one manager hook, which is also handed to
 * the steps below, so that connecting, checking and removing share one busy flag.
 */
import Link from 'lucide-react-native/icons/link';
import { StyleSheet } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { pageState } from '@/shell/pages/pageQuery';
import { Badge, Button, Callout, Card, FormSection, SkeletonList, Text, TextField } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { ConnectedDomain } from './components/ConnectedDomain';
import { DOMAIN_STATUS_LABEL } from './domainProgress';
import { useCustomDomainManagerState } from './useCustomDomainManagerState';

/** The store under a domain of the business's own. */
export function CustomDomainCard() {
  // Without this permission the field can be read but not edited, and the button to connect is
  // left out.
  const canEdit = useCan(PERMISSIONS.WEBSITE_EDIT);
  const manager = useCustomDomainManagerState();
  const { query, input, setInput, busy, isConnecting, handleSet } = manager;
  const domain = query.data;
  // Null, undefined and '' all count as not connected, and so does an answer that has not arrived.
  // That is why the field below also asks for `domain`: with `!isConnected` alone it would show up
  // during loading and after a failure. The badge's colour follows the certificate, not the
  // status, and a status without a label is shown as it came.
  const isConnected = Boolean(domain?.customDomain);
  return (
    <Card>
      <FormSection
        icon={Link}
        title="Dominio propio"
        action={
          domain && isConnected ? (
            <Badge
              label={DOMAIN_STATUS_LABEL[domain.status] ?? domain.status}
              color={domain.sslProvisioned ? colors.success : colors.info}
            />
          ) : null
        }
      >
        {pageState(query) === 'loading' ? <SkeletonList rows={1} /> : null}
        {/* Connecting one blindly would take the place of the domain that works. */}
        {pageState(query) === 'failed' ? (
          <Callout
            variant="warning"
            title="No se pudo leer tu dominio"
            action={{ label: 'Reintentar', onPress: () => void query.refetch() }}
          />
        ) : null}
        {domain && isConnected ? (
          <ConnectedDomain domain={domain} manager={manager} canEdit={canEdit} />
        ) : null}
        {domain && !isConnected ? (
          <>
            <Text variant="caption" tone="muted">
              Hacé vivir tu tienda en tu propio dominio (ej. www.tunegocio.cl), con HTTPS
              automático.
            </Text>
            <TextField
              label="Tu dominio"
              placeholder="www.tunegocio.cl"
              keyboardType="url"
              autoCapitalize="none"
              autoCorrect={false}
              editable={canEdit && !busy}
              value={input}
              onChangeText={setInput}
            />
            {canEdit ? (
              <Button
                title="Conectar dominio"
                size="md"
                loading={isConnecting}
                disabled={!input.trim()}
                style={styles.connect}
                onPress={handleSet}
              />
            ) : null}
          </>
        ) : null}
      </FormSection>
    </Card>
  );
}

const styles = StyleSheet.create({ connect: { marginTop: space.xs } });
