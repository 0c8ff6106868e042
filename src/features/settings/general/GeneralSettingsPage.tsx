/*
 * Lets the receipt header, footer and logo of the business be edited, and shows beside them what
 * each branch prints, along with the currency, time zone and default tax as plain rows. The stored
 * settings go into useGeneralSettings, whose fields and change drive the inputs and whose save
 * drives the footer. Editing needs SETTINGS_GENERAL_EDIT; without it the same inputs stay locked
 * under a notice. The link to the brand colours hangs on WEBSITE_EDIT alone, so a role may have
 * one without the other.
 */
import { router } from 'expo-router';
import Lock from 'lucide-react-native/icons/lock';
import Palette from 'lucide-react-native/icons/palette';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { withDecimalComma } from '@/core/text/withDecimalComma';
import { useBranches, useSettingsOf } from '@/domain/branches/branchQueries';
import { useTenantSettings } from '@/domain/branches/business-settings/tenantSettingsQueries';
import { ImageUploadField } from '@/domain/catalog/pictures/ImageUploadField';
import { useHideDock } from '@/shell/dock/useHideDock';
import { readWith } from '@/shell/pages/pageQuery';
import { RecordPage } from '@/shell/pages/RecordPage';
import {
  Callout,
  DetailCard,
  DetailRow,
  FormFooter,
  FormSection,
  FormSkeleton,
  NavCard,
  TextField,
} from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { AppVersionCard } from './AppVersionCard';
import { ReceiptsByBranch } from './ReceiptsByBranch';
import { useGeneralSettings } from './useGeneralSettings';

/** What the receipts of the business say, and which app this is. */
export function GeneralSettingsPage() {
  useHideDock();
  const query = useTenantSettings();
  const branchesQuery = useBranches({ isActive: true });
  // Until the branches arrive an empty list stands in, so the hook below can run on each render.
  const branches = branchesQuery.data?.items ?? [];
  // ReceiptsByBranch pairs these results with the branches by index, so neither list may be sorted
  // or filtered on its own. A result without data is passed on as undefined and shows as "—" in
  // its row; it must not be dropped, or the rows after it would show the texts of another branch.
  const ofBranches = useSettingsOf(branches.map(({ id }) => id));
  const mayEdit = useCan(PERMISSIONS.SETTINGS_GENERAL_EDIT);
  const mayEditWebsite = useCan(PERMISSIONS.WEBSITE_EDIT);
  // The data is undefined while the query loads. The hook reads that as empty texts and no logo,
  // so it needs no condition around it.
  const { fields, change, isChanged, isSaving, failure, save } = useGeneralSettings(query.data);
  // The inputs are locked while a save runs, so that nobody types a text which that save does not
  // carry.
  const isOpen = mayEdit && !isSaving;
  // The footer comes with the first real change and goes again when a text is typed back to what
  // is stored. As isChanged compares trimmed texts, a blank added at the end brings up neither the
  // footer nor the mark of unsaved work. The description waits for the data, so it claims nothing
  // about a form that is still loading.
  return (
    <RecordPage
      title="Configuración general"
      description={query.data && describe(mayEdit, isChanged)}
      query={readWith(query, branchesQuery)}
      hasWork={isChanged}
      errorLabel="No se pudo cargar la configuración."
      skeleton={<FormSkeleton />}
      footer={
        mayEdit && isChanged ? (
          <FormFooter
            submitLabel="Guardar cambios"
            submitting={isSaving}
            failure={failure}
            onSubmit={save}
          />
        ) : null
      }
      below={<AppVersionCard />}
    >
      {(settings) => (
        <>
          {mayEdit ? null : (
            <Callout
              title="Solo lectura"
              description="Tu rol puede ver esta configuración, pero no cambiarla."
            />
          )}
          <TextField
            label="Encabezado del recibo"
            placeholder="Nombre del negocio, dirección…"
            multiline
            editable={isOpen}
            value={fields.receiptHeader}
            onChangeText={(receiptHeader) => change({ receiptHeader })}
          />
          <TextField
            label="Pie del recibo"
            placeholder="¡Gracias por tu compra!"
            multiline
            editable={isOpen}
            value={fields.receiptFooter}
            onChangeText={(receiptFooter) => change({ receiptFooter })}
          />
          <ImageUploadField
            label="Logo del recibo"
            folder="logos"
            disabled={!isOpen}
            value={fields.receiptLogoUrl}
            onChange={(receiptLogoUrl) => change({ receiptLogoUrl })}
          />
          <ReceiptsByBranch branches={branches} settings={ofBranches.map(({ data }) => data)} />
          {mayEditWebsite ? (
            // What a branch prints may take a second line.
            <SettlingRows order={ofBranches.filter(({ data }) => data).length}>
              <NavCard
                icon={Palette}
                title="Colores de tu marca"
                description="Tiñen los correos a tus clientes y tu tienda online"
                onPress={() => router.navigate('/online/website')}
              />
            </SettlingRows>
          ) : null}
          <FormSection icon={Lock} title="No editable desde el móvil">
            <DetailCard>
              <DetailRow label="Moneda" value={settings.currency} />
              <DetailRow label="Zona horaria" value={settings.timezone} />
              <DetailRow
                label="IVA por defecto"
                value={`${withDecimalComma(Number(settings.defaultTaxRate))}%`}
              />
            </DetailCard>
          </FormSection>
        </>
      )}
    </RecordPage>
  );
}

/**
 * The missing permission is checked first, so a reader who may not edit sees "Solo lectura"
 * whatever isChanged says.
 */
function describe(mayEdit: boolean, isChanged: boolean) {
  if (!mayEdit) return 'Solo lectura';
  return isChanged ? 'Cambios sin guardar' : 'Encabezado y pie del recibo';
}
