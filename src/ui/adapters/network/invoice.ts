/*
 * Offers the shared invoice functions unchanged, checked against the InvoiceAdapter type.
 */
import { getPaynowLink, getQuoteAcceptLink, read } from '../../network/invoice';
import type { InvoiceAdapter } from '../types';

export default { getPaynowLink, getQuoteAcceptLink, read } satisfies InvoiceAdapter;
