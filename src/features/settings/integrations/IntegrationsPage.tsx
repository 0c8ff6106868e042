/*
 * Lists the API keys of the business, where each can be rotated or revoked, or shows a notice to a
 * role without the permission. The check stands in the outer component, so without the permission
 * ApiKeys is not mounted and its hook does not run. A fresh secret opens a sheet over the list,
 * which stays until it is dismissed.
 */
import KeyRound from 'lucide-react-native/icons/key-round';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { ListPage } from '@/shell/pages/ListPage';
import { PlainPage } from '@/shell/pages/PlainPage';
import { Callout } from '@/ui';
import { ApiKeyRow } from './components/ApiKeyRow';
import { FreshSecretSheet } from './components/FreshSecretSheet';
import { useIntegrationsPage } from './useIntegrationsPage';

/** The keys with which other systems use the service. */
export const IntegrationsPage = () =>
  useCan(PERMISSIONS.SETTINGS_INTEGRATIONS_MANAGE) ? (
    <ApiKeys />
  ) : (
    <PlainPage title="Integraciones">
      <Callout
        title="Sin acceso"
        description="Tu rol no puede ver las llaves de API de la cuenta."
      />
    </PlainPage>
  );

function ApiKeys() {
  // isBusy disables all rows at once, not just the pressed one, so no second key is rotated or
  // revoked meanwhile. The server tells a whole key once, so dismissSecret ends the chance to copy
  // it.
  const { query, isBusy, rotate, revoke, freshSecret, dismissSecret } = useIntegrationsPage();
  return (
    <ListPage
      title="Integraciones"
      description="Llaves de API de tu negocio"
      query={query}
      rows={query.data}
      separator="gap"
      renderRow={(apiKey) => (
        <ApiKeyRow
          apiKey={apiKey}
          disabled={isBusy}
          onRotate={() => rotate(apiKey)}
          onRevoke={() => revoke(apiKey)}
        />
      )}
      errorLabel="No se pudieron cargar las llaves."
      emptyLabel="No hay llaves de API. Se crean desde la versión de escritorio, donde se eligen los permisos de cada una."
      emptyIcon={KeyRound}
    >
      {freshSecret ? (
        <FreshSecretSheet
          apiKey={freshSecret.key}
          secret={freshSecret.secret}
          onClose={dismissSecret}
        />
      ) : null}
    </ListPage>
  );
}
