/*
 * Shows the store settings of the active branch, or asks for a branch when none is active. The
 * content joins the form state with the branch and website reads and hands them to RecordPage,
 * which gets the unsaved-work flag and the footer too. Editing happens in StoreConfigForm, while
 * saving starts from the footer here; both work on the same form object.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useBranch } from '@/domain/branches/branchQueries';
import { WebOrdersNote } from '@/domain/online-store/branch-store/WebOrdersNote';
import { PublicUrlCard } from '@/domain/online-store/website/PublicUrlCard';
import { useWebsiteConfig } from '@/domain/online-store/website/websiteQueries';
import { useHideDock } from '@/shell/dock/useHideDock';
import { PlainPage } from '@/shell/pages/PlainPage';
import { readWith } from '@/shell/pages/pageQuery';
import { RecordPage } from '@/shell/pages/RecordPage';
import { FormFooter, FormSkeleton, StateView } from '@/ui';
import { StoreConfigForm } from './components/StoreConfigForm';
import { useStoreConfigFormState } from './useStoreConfigFormState';

const TITLE = 'Menú por sucursal';

/** How the public menu of the active branch looks. */
export function StoreConfigPage() {
  // Read through a selector, so the page renders again when the active branch changes and the key
  // below can take effect.
  const branchId = useCurrentUserStore((state) => state.activeBranchId);
  // Another branch gets a form of its own: what was typed for one must not be saved for the next.
  if (branchId) return <StoreConfigContent key={branchId} branchId={branchId} />;
  return (
    <PlainPage title={TITLE}>
      <StateView empty emptyLabel="Elegí una sucursal para configurar la tienda." />
    </PlainPage>
  );
}

/**
 * A component of its own because its hooks need a branch id, and hooks can't follow the early
 * return of the page.
 */
function StoreConfigContent({ branchId }: { branchId: string }) {
  useHideDock();
  // Decides both whether the footer can appear and whether the form accepts input, so the two
  // can't disagree.
  const mayEdit = useCan(PERMISSIONS.ONLINE_STORE_MANAGE);
  const form = useStoreConfigFormState(branchId);
  const branchQuery = useBranch(branchId);
  const websiteQuery = useWebsiteConfig();
  const branch = branchQuery.data;
  const website = websiteQuery.data;
  // Unsaved changes take the place of the branch's name in the description. The footer needs the
  // permission as well as a change, so an untouched form has no save button. The three reads go in
  // as one query, which makes the page depend on the website and the branch as well as the form.
  return (
    <RecordPage
      title={TITLE}
      description={
        form.isDirty ? 'Cambios sin guardar' : (branch?.name ?? 'Apariencia del menú público')
      }
      query={readWith(form.query, branchQuery, websiteQuery)}
      hasWork={form.isDirty}
      errorLabel="No se pudo cargar la tienda."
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
      {() => (
        <>
          {branch ? <PublicUrlCard config={website} branchSlug={branch.slug ?? null} /> : null}
          <WebOrdersNote branchId={branchId} />
          <StoreConfigForm
            form={form}
            website={website}
            canManage={mayEdit}
            storeName={branch?.name ?? 'Tu tienda'}
          />
        </>
      )}
    </RecordPage>
  );
}
