/*
 * Joins the website's record, its form and the save button on one page. The form's state is held
 * here rather than in the form, because the description, the footer and the page's `hasWork`
 * depend on it too.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useHideDock } from '@/shell/dock/useHideDock';
import { RecordPage } from '@/shell/pages/RecordPage';
import { FormFooter, FormSkeleton } from '@/ui';
import { WebsiteConfigForm } from './components/WebsiteConfigForm';
import { useWebsiteConfigFormState } from './useWebsiteConfigFormState';

/** The public website of the business: its look, its texts, its addresses. */
export function WebsiteConfigPage() {
  useHideDock();
  // Without this permission the save button never appears; with it, the button still waits for a
  // first change.
  const mayEdit = useCan(PERMISSIONS.WEBSITE_EDIT);
  const form = useWebsiteConfigFormState();
  return (
    <RecordPage
      title="Tu sitio web"
      description={form.isDirty ? 'Cambios sin guardar' : 'Diseño, contenido y publicación'}
      query={form.query}
      hasWork={form.isDirty}
      errorLabel="No se pudo cargar el sitio."
      skeleton={<FormSkeleton />}
      footer={
        mayEdit && form.isDirty ? (
          <FormFooter
            submitLabel="Guardar cambios"
            submitting={form.isSaving}
            onSubmit={form.save}
          />
        ) : null
      }
    >
      {(website) => <WebsiteConfigForm website={website} form={form} />}
    </RecordPage>
  );
}
