/*
 * Reads, sends, changes, refunds and deletes orders over HTTP, and sends and reads back temporary
 * ones. Searches of /orders go through findOrders and staff lookups of one order through
 * findOrder; both put filters in the query and the include flags in headers. sendOrder is the
 * longest path: orderPayload fills in defaults, senderHeaders picks staff or customer, and the
 * request is then a POST, a PATCH, or a PATCH followed by a POST. Methods wrapped in body resolve
 * to the answer's data alone, the others to the whole response.
 */
import { appconfig } from '@/config/appconfig';
import type { Order, OrderPayload, OrderSendResult } from '@/domain/records/order';
import type { ProductSelectionData } from '@/domain/records/selection';
import { isOn, type Flag } from '@/domain/values/flag';
import { phoneDigits } from '@/domain/values/phoneDigits';
import { HttpError } from './http';
import type { HttpOptions, HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asAdmin, asCustomer, body, everything, path } from './request';
import { session } from './session';

/**
 * Hides TypeScript's built-in Required<T> within this module.
 */
type Required = 'pickupDate' | 'pickupTime' | 'productSelections';
/** Left out of the order when empty. */
type OptionalText = 'devazuzezuOtp' | 'paymentType' | 'channel';

/** What a sender knows of the order; the rest has its default. */
export type OrderRequest = Pick<OrderPayload, Required> &
  Partial<Omit<OrderPayload, 'tenantId' | 'subscriptionEnabled' | Required | OptionalText>> &
  Partial<Record<OptionalText, string | null>> & {
    /**
     * Only true is sent; false and undefined both leave the field out of the payload.
     */
    subscriptionEnabled?: boolean;
    /** The basket's order on the server: it is changed instead of a new one being made. */
    cartOrderId?: string | null;
    /** The same for every attempt to send one basket, so that a lost answer leads to no second order. */
    idempotencyKey?: string | null;
    /** After so many milliseconds the answer counts as lost. */
    timeout?: number;
  };

export interface OrderPage {
  data: Order[];
  orderLimitReached?: boolean;
}

export interface ControlPanelQuery {
  startDate: string;
  endDate: string;
  /**
   * Order numbers with blanks between them.
   */
  searchOrders?: string;
  includeCorrespondence?: boolean;
  /** 0 = all tenants. */
  tenantId?: number;
}

/**
 * Serves both as what createTempOrder sends, next to the tenant id, and as the type of what the
 * server answers.
 */
export interface TempOrder {
  productSelections?: ProductSelectionData[];
  auxiliaryProductSelection?: ProductSelectionData | ProductSelectionData[] | null;
  tempOrderOptions?: Record<string, unknown>;
}

export const orderService = Object.freeze({
  // Adds no headers here, neither for staff nor for a customer, unlike findOne on the same path.
  findOneUnauthorized: (id: string): Promise<HttpResponse<Order>> => httpClient.get(path`/orders/${id}`),

  find: ({
    queryData,
    includeCorrespondence = false,
  }: {
    queryData?: Record<string, unknown>;
    includeCorrespondence?: boolean;
  }): Promise<HttpResponse<OrderPage>> => findOrders(queryData, { includeCorrespondence }),

  findOne: (
    id: string,
    includeCorrespondence = false,
    includeIngredients = false,
    deleted?: boolean,
  ): Promise<HttpResponse<Order>> => findOrder(id, { includeCorrespondence, includeIngredients, deleted }),

  findOneEvenDeleted: (id: string): Promise<HttpResponse<Order>> => findOrder(id, { deleted: true }),

  findAllPendingDays: (includeCorrespondence = false): Promise<HttpResponse<Order[]>> =>
    httpClient.get('/pending-orders', { headers: flags({ includeCorrespondence }) }),

  /** For callers outside. */
  findAllOrdersCreatedBetween: (
    from: string,
    to: string,
    includeCorrespondence = false,
  ): Promise<HttpResponse<OrderPage>> =>
    findOrders(
      {
        ...everything,
        '$sort[createdAt]': -1,
        'createdAt[$gte]': from,
        'createdAt[$lte]': to,
        $select: [
          'orderNumber',
          'tenantId',
          'status',
          'paymentStatus',
          'pickupDate',
          'pickupTime',
          'createdAt',
          'updatedAt',
          'pendingAt',
          'confirmedAt',
        ],
      },
      { includeCorrespondence },
    ),

  // Asks for four fields only. The result is still typed as full orders, so the compiler won't
  // object when a caller reads a field that is not in $select; add it there first.
  findAllPendingOrders: (includeCorrespondence = false): Promise<HttpResponse<OrderPage>> =>
    findOrders(
      {
        ...everything,
        'status[$in]': ['pending'],
        $select: ['id', 'extId', 'productSelections', 'changeStatusToken'],
      },
      { includeCorrespondence },
    ),

  /** For callers outside. */
  findAllByIds: (extIds: string[], includeCorrespondence = false): Promise<HttpResponse<OrderPage>> =>
    findOrders({ ...everything, 'extId[$in]': extIds }, { includeCorrespondence }),

  // Asks for one order at most, yet the answer is a page like that of the other searches and not a
  // bare order.
  findByOrderNumber: (orderNumber: string, includeCorrespondence = false): Promise<HttpResponse<OrderPage>> =>
    findOrders({ $limit: '1', 'orderNumber[$eq]': orderNumber }, { includeCorrespondence }),

  /** Orders of the signed-in shop, from the day on, with messages that nobody has read. */
  findAllWithNewMessages: (fromDate: string): Promise<HttpResponse<OrderPage>> =>
    findOrders(
      {
        ...everything,
        'newOrderMessageFlag[$eq]': true,
        'shopId[$eq]': session.signedInShop()?.shopId,
        // As a text, since null itself never leaves the client.
        'deletedAt[$is]': 'null',
        'status[$in]': ['pending', 'confirmed'],
        'pickupDate[$gte]': fromDate,
        $select: ['id', 'orderNumber', 'shopId', 'extId', 'newOrderMessageFlag', 'pickupDate'],
      },
      { includeCorrespondence: true },
    ),

  // Builds one $or condition for each of the four fields, matching anywhere in the value. With
  // text 'ann' and telephone '4512', the name condition is $or[customerDetails.name][$iLike] =
  // %ann% and the telephone one looks for %4512%. Without a separate telephone, the text is used
  // for all four.
  findByOrderNumberOrCustomerDetails: (
    text: string,
    includeCorrespondence: Flag<'includeCorrespondence'> = false,
    telephone = text,
  ): Promise<HttpResponse<OrderPage>> =>
    findOrders(
      Object.fromEntries(
        ['orderNumber', 'customerDetails.name', 'customerDetails.email', 'customerDetails.telephone'].map((field) => [
          `$or[${field}][$iLike]`,
          `%${field.endsWith('telephone') ? telephone : text}%`,
        ]),
      ),
      { includeCorrespondence: isOn(includeCorrespondence, 'includeCorrespondence') },
    ),

  findAllByDate: (
    pickupDate: string,
    includeCorrespondence = false,
    includeIngredients = false,
  ): Promise<HttpResponse<OrderPage>> =>
    findOrders({ pickupDate, ...everything }, { includeCorrespondence, includeIngredients }),

  findOrderStatistics: <T = Record<string, unknown>[]>(includeCorrespondence = false): Promise<HttpResponse<T>> =>
    httpClient.get<T>('/order-statistics', { headers: flags({ includeCorrespondence }) }),

  // Uses the same address as findOrderStatistics; orderControlPanelData is what asks for this
  // other answer. Each blank character in the search becomes a comma, so '12 34' is sent as
  // '12,34', and without a search the filter is left out.
  findOrderControlPanelData: <T = { orders: Record<string, unknown>[]; notFoundOrders: string[] }>({
    startDate,
    endDate,
    searchOrders = '',
    includeCorrespondence = false,
    tenantId = 0,
  }: ControlPanelQuery): Promise<T> =>
    body(
      httpClient.get<T>('/order-statistics', {
        params: {
          startDate,
          endDate,
          tenantId,
          orderControlPanelData: 1,
          ...(searchOrders && { orderNumbersFilter: searchOrders.replace(/\s/g, ',') }),
        },
        headers: flags({ includeCorrespondence }),
      }),
    ),

  refundOrder: (id: string): Promise<unknown> =>
    body(httpClient.patch(path`/order-refund/${id}`, {}, { headers: asAdmin() })),

  sendOrder,

  deleteOrder: (id: string): Promise<HttpResponse<unknown>> =>
    httpClient.delete(path`/orders/${id}`, { headers: asAdmin() }),

  // Sends just the given changes to an address of its own. None of the defaults that sendOrder
  // fills in are added, so fields not named here are not part of the request.
  changeOrder: (id: string, changes: Record<string, unknown>): Promise<unknown> =>
    body(httpClient.patch(path`/change-order-data/${id}`, changes, { headers: asAdmin() })),

  // Passes on the store's userIdpToken itself, where sendOrder uses session.customerToken().
  // findTempOrder does the same, and the two have to agree on it for a customer to get back what
  // was stored.
  createTempOrder: ({
    productSelections,
    auxiliaryProductSelection,
    tempOrderOptions,
  }: TempOrder): Promise<HttpResponse<TempOrder>> =>
    httpClient.post(
      '/temp-orders',
      { tenantId: appconfig.tenantId, productSelections, auxiliaryProductSelection, tempOrderOptions },
      { headers: asCustomer(session.store?.getters.userIdpToken) },
    ),

  findTempOrder: (): Promise<HttpResponse<TempOrder>> =>
    httpClient.get('/temp-orders', {
      params: { tenantId: appconfig.tenantId },
      headers: asCustomer(session.store?.getters.userIdpToken),
    }),
});

/**
 * Admin headers plus each flag as text, since headers carry no booleans: false is sent as 'false',
 * not left out. This and the two finders below are constants used above their definition, which
 * works because orderService's methods run only after the module has loaded; calling one while the
 * object is being built would throw.
 */
const flags = (values: Record<string, boolean>): Record<string, string | null> => ({
  ...asAdmin(),
  ...Object.fromEntries(Object.entries(values).map(([name, flag]) => [name, String(flag)])),
});

/**
 * The deleted filter goes into the query, while the two include flags go out as headers.
 */
const findOrder = (
  id: string,
  {
    deleted,
    includeCorrespondence = false,
    includeIngredients = false,
  }: { deleted?: boolean | undefined; includeCorrespondence?: boolean; includeIngredients?: boolean },
): Promise<HttpResponse<Order>> =>
  httpClient.get(path`/orders/${id}`, {
    params: { deleted },
    headers: flags({ includeCorrespondence, includeIngredients }),
  });

const findOrders = (
  params: HttpOptions['params'],
  include: Record<string, boolean>,
): Promise<HttpResponse<OrderPage>> => httpClient.get('/orders', { params, headers: flags(include) });

/**
 * Creates the order, or changes the one that the basket has on the server. An order that can't be changed is made anew;
 * but never one that is paid for or that staff are editing, or the customer would have two.
 */
async function sendOrder(request: OrderRequest): Promise<HttpResponse<OrderSendResult>> {
  // The default turns a missing cartOrderId into null, so that the one check below covers both
  // cases.
  const { cartOrderId = null, idempotencyKey, timeout } = request;
  // Built once and shared by both attempts, as are the options, so a POST after a failed PATCH
  // repeats the same body and the same key.
  const payload = orderPayload(request);
  // A timeout of 0 or none is not passed on at all.
  const options = { headers: senderHeaders(payload.isAdmin, idempotencyKey), ...(timeout && { timeout }) };
  const create = () => httpClient.post<OrderSendResult>('/orders', payload, options);
  if (cartOrderId === null) return create();
  try {
    // The await is needed: returning the bare promise would let a rejection pass by the catch, and
    // no new order would be tried.
    return await httpClient.patch<OrderSendResult>(path`/orders/${cartOrderId}`, payload, options);
  } catch (failure) {
    // A failed edit by staff is handed to the caller as it is, whatever the reason for it.
    if (payload.isEditMode || isSentAlready(failure)) throw failure;
    return create();
  }
}

const isSentAlready = (failure: unknown): boolean =>
  failure instanceof HttpError &&
  (failure.response?.data as { errorCode?: string } | null)?.errorCode === 'OrderIsSent';

/**
 * The defaults replace only undefined; a null that the sender gives is kept.
 */
function orderPayload({
  isPrepaid = false,
  prepaidUrlAccept = null,
  prepaidUrlCancel = null,
  prepaidUrlCheckout = null,
  isEditMode = false,
  orderChangedBy = '',
  orderChangedDescription = '',
  isAdmin = false,
  inPreparation = false,
  redeemedVouchers = null,
  ...order
}: OrderRequest): OrderPayload {
  // The fallback keeps an order without customerDetails from throwing here; its payload then has
  // an empty object for them.
  const { telephone } = order.customerDetails ?? {};
  // Fields are listed by name, so cartOrderId, idempotencyKey and timeout stay out of the body.
  // The cast at the end also means that a field added to OrderRequest but not listed here is
  // dropped without a compile error. A given telephone is reduced by phoneDigits, for example '+45
  // 12 34 56 78' to '+4512345678'; a missing or empty channel becomes the app's own.
  return {
    tenantId: appconfig.tenantId,
    shopId: order.shopId,
    pickupDate: order.pickupDate,
    pickupTime: order.pickupTime,
    productSelections: order.productSelections,
    customerDetails: { ...order.customerDetails, ...(telephone && { telephone: phoneDigits(telephone) }) },
    orderOptions: order.orderOptions,
    specialNotes: order.specialNotes,
    userConsent: order.userConsent,
    isPrepaid,
    prepaidUrlAccept,
    prepaidUrlCancel,
    prepaidUrlCheckout,
    isEditMode,
    orderChangedBy,
    orderChangedDescription,
    isAdmin,
    ...(order.devazuzezuOtp && { devazuzezuOtp: order.devazuzezuOtp }),
    ...(order.subscriptionEnabled === true && { subscriptionEnabled: true }),
    inPreparation,
    ...(order.paymentType && { paymentType: order.paymentType }),
    redeemedVouchers,
    integrationType: order.integrationType,
    channel: order.channel || appconfig.channelAlias(),
  } as OrderPayload;
}

/** Staff never send as a customer, nor a customer as staff. */
function senderHeaders(isAdmin: boolean, idempotencyKey?: string | null): Record<string, string | null> {
  // The two identities exclude each other: staff without a token don't fall back to a customer's.
  // On the phone the key is absent entirely, elsewhere it is null when the sender has none.
  return {
    ...(isAdmin ? asAdmin() : asCustomer(session.customerToken())),
    // The phone app's server is another origin, which need not allow this header.
    ...(!appconfig.mobile.isMobileApp() && { 'Idempotency-Key': idempotencyKey ?? null }),
  };
}
