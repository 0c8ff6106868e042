/** Names of the server's events on the realtime socket. */
export const REALTIME_EVENTS = {
  ORDER_CREATED: 'order:created',
  ORDER_UPDATED: 'order:updated',
  ORDER_ITEM_STATUS: 'order:item_status',
  KDS_ORDER_READY: 'kds:order_ready',
  KDS_ORDER_INCOMING: 'kds:order_incoming',
  KDS_ORDER_REMOVED: 'kds:order_removed',
  KDS_DISPLAY_CHANGED: 'kds:display_changed',
  POS_SESSION_OPENED: 'pos:session_opened',
  POS_SESSION_CLOSED: 'pos:session_closed',
  NEW_ONLINE_ORDER: 'online:new_order',
  ONLINE_ORDER_UPDATED: 'online:order_updated',
  ONLINE_ORDER_REVERSED: 'online:order_reversed',
  PURCHASE_ORDER_CONFIRMED: 'purchase_order:confirmed',
  TABLE_SERVICE_CALL: 'table_service_call',
} as const;
