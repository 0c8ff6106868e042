/*
 * Issues electronic receipts for orders and plays the part of the tax service that accepts or
 * rejects them. A document starts as PENDING_SEND and goes to SENT, then to ACCEPTED or REJECTED,
 * one step for each read of its status. A rejected one can be sent back to the start with a retry,
 * and an accepted one gets a folio and a PDF address.
 */
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { recordHere } from '../engine/recordHere';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request } from '../engine/service';
import type { TaxDocument } from '../records/taxDocuments';
import { findIn, put, rowsOf } from '../state';
import { tellManager } from './managerMails';
import { totalsOf } from './pricing';

/**
 * Exactly two decimals and no sign: "3500.00" passes, "3500" and "3500.0" do not. The total is
 * later compared as text, so its form matters.
 */
const amount = z.string().regex(/^\d+\.\d{2}$/);
const issue = z.strictObject({
  docType: z.literal('BOLETA_ELECTRONICA'),
  orderId: z.string(),
  netAmount: amount,
  taxAmount: amount,
  exemptAmount: z.literal('0'),
  totalAmount: amount,
});

const view = ({ id, status, folio, rejectedReason }: TaxDocument) => ({
  id,
  status,
  folio,
  rejectedReason,
});

/** Electronic tax documents. The tax service moves one on each time that somebody looks. */
export const taxDocuments: Flow = (api, service) => {
  // Checks the permission, then searches only the caller's tenant, so another tenant's document is
  // answered like an unknown one.
  const documentOf = (c: Request) => {
    need(c.get('caller'), 'DTE_ISSUE');
    const rows = rowsOf(service.state.taxDocuments, c.get('caller').tenant.id);
    return found(
      rows.find(({ id }) => id === c.req.param('id')),
      'la boleta',
    );
  };

  // Takes at most one step per call. ACCEPTED and REJECTED are left as they are, so the manager is
  // told once per rejection, not at each later read.
  function moveOn(document: TaxDocument) {
    if (document.status === 'PENDING_SEND') document.status = 'SENT';
    else if (document.status !== 'SENT') return;
    else if (service.settings.rejectsTaxDocuments) {
      document.status = 'REJECTED';
      document.rejectedReason = 'El RUT del emisor no está autorizado para emitir boletas.';
      const branchId = service.state.orders.get(document.orderId)?.locationId ?? '';
      tellManager(service.state, branchId, 'notifyManagerOnFailedDte', document.rejectedReason);
    } else {
      document.status = 'ACCEPTED';
      document.folio = service.state.taxDocuments.size;
    }
  }

  api.post('/dte/issue', async (c) => {
    const caller = c.get('caller');
    need(caller, 'DTE_ISSUE');
    const { docType, orderId, netAmount, taxAmount, totalAmount } = await readBody(c, issue);
    const { total } = totalsOf(recordHere(caller, service.state.orders.get(orderId), 'la orden'));
    // One document per order, whatever its status. A rejected one blocks a second issue as well
    // and has to go through the retry route.
    const known = findIn(service.state.taxDocuments, (document) => document.orderId === orderId);
    if (known) {
      throw new Refusal(409, 'DTE_ALREADY_ISSUED', 'La orden ya tiene una boleta.', {
        fields: service.settings.conflictsNameTheRecord ? { documentId: known.id } : {},
      });
    }
    // Decimal keeps the sum exact: "2941.18" plus "558.82" equals a total of "3500.00".
    if (!new Decimal(netAmount).plus(taxAmount).equals(total) || totalAmount !== total) {
      throw new Refusal(400, 'DTE_AMOUNTS_MISMATCH', 'Los montos no suman el total de la orden.');
    }
    const document: TaxDocument = {
      id: newId(),
      tenantId: caller.tenant.id,
      orderId,
      docType,
      totalAmount,
      status: 'PENDING_SEND',
      folio: null,
      rejectedReason: null,
    };
    put(service.state.taxDocuments, document);
    return c.json({ documentId: document.id }, 201);
  });

  api.get('/dte/:id', (c) => {
    const document = documentOf(c);
    // The answer is copied before the step is taken. The first read therefore shows PENDING_SEND,
    // the second SENT and the third the outcome.
    const answer = view(document);
    moveOn(document);
    return c.json(answer);
  });

  api.post('/dte/:id/retry', (c) => {
    const document = documentOf(c);
    if (document.status !== 'REJECTED') {
      throw new Refusal(409, 'DTE_NOT_REJECTED', 'La boleta no está rechazada.');
    }
    // The folio needs no clearing, since it is set only on acceptance.
    Object.assign(document, { status: 'PENDING_SEND', rejectedReason: null });
    return c.json(view(document));
  });

  api.get('/dte/:id/pdf', (c) => {
    const { status, id } = documentOf(c);
    return c.json(status === 'ACCEPTED' ? { url: `https://boletas.example/${id}.pdf` } : {});
  });
};
