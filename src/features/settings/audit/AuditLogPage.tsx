/*
 * Shows the audit log page by page, with a severity filter and a sheet for the chosen event. The
 * permission is checked in an outer component, so the inner one, with the hook that holds the
 * log's state, isn't mounted for people who may not see it. That hook owns the filter, the page
 * and the selected row; the components here just show them and report presses back.
 */
import ScrollText from 'lucide-react-native/icons/scroll-text';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { formatQuantity } from '@/core/text/quantity';
import { ListPage } from '@/shell/pages/ListPage';
import { PlainPage } from '@/shell/pages/PlainPage';
import { ChipGroup, StateView } from '@/ui';
import { AuditDetailSheet } from './AuditDetailSheet';
import { parseSeverityFilter, SEVERITY_LABEL } from './auditLog';
import { AuditRow } from './components/AuditRow';
import { Pager } from './components/Pager';
import { useAuditPageState } from './useAuditPageState';

/** Who did what in the business, and when. */
export const AuditLogPage = () =>
  useCan(PERMISSIONS.SETTINGS_AUDIT_VIEW) ? (
    <AuditLog />
  ) : (
    <PlainPage title="Auditoría">
      <StateView empty emptyIcon={ScrollText} emptyLabel="No tenés acceso al log de auditoría." />
    </PlainPage>
  );

function AuditLog() {
  const log = useAuditPageState();
  // Until meta is there, the description is a general one and the pager counts a single page. The
  // scroll key joins the severity with the page in meta, so the list goes back to the top when
  // either changes.
  const { query, meta, page, selected } = log;
  return (
    <ListPage
      title="Auditoría"
      description={meta ? `${formatQuantity(meta.total)} eventos` : 'Registro del sistema'}
      query={query}
      rows={log.items}
      renderRow={(row) => <AuditRow row={row} onPress={() => log.openDetail(row)} />}
      scrollResetKey={`${log.filters.severity} ${meta?.page}`}
      filters={
        <ChipGroup
          layout="horizontal"
          value={log.filters.severity ?? 'all'}
          options={SEVERITIES}
          onChange={(value) =>
            log.patch({ severity: parseSeverityFilter(value === 'all' ? '' : value) })
          }
        />
      }
      footer={
        <Pager
          page={page}
          totalPages={meta?.totalPages ?? 1}
          isLoading={query.isFetching}
          onChange={log.setPage}
        />
      }
      errorLabel="No se pudo cargar la auditoría."
      emptyLabel="Sin eventos para el filtro."
      emptyIcon={ScrollText}
    >
      {selected ? <AuditDetailSheet row={selected} onClose={log.closeDetail} /> : null}
    </ListPage>
  );
}

/**
 * The value "all" exists for the chips alone: it is shown when no severity is set, and is turned
 * into an empty text before parsing when pressed.
 */
const SEVERITIES = [
  { value: 'all', label: 'Todas' },
  { value: 'info', label: SEVERITY_LABEL.info },
  { value: 'warn', label: SEVERITY_LABEL.warn },
  { value: 'critical', label: SEVERITY_LABEL.critical },
];
