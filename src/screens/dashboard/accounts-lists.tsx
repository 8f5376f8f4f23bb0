/*
 * Holds the screens behind the Accounts tile, each with a title, an icon and the user flag it
 * requires. `areas.ts` uses the list as the destinations of that tile, so the tile appears as soon
 * as one of the four flags is granted.
 */
import Contactless from '@mui/icons-material/ContactlessOutlined';
import Receipt from '@mui/icons-material/ReceiptOutlined';
import Sell from '@mui/icons-material/SellOutlined';
import type { ReactElement } from 'react';
import { userFlagBits as user } from '../../records/shared-records';
import { InvoiceOutlined } from '../components/images/InvoiceOutlined';
import type { Destination } from './destination';

/**
 * Being a `Destination`, an entry can go straight to `isAllowed` and `openScreen`.
 */
interface AccountsList extends Destination {
  title: string;
  icon: ReactElement;
}

export const accountsLists: readonly AccountsList[] = [
  {
    title: 'Quotes',
    icon: <Sell />,
    screen: 'quotelistPage',
    userFlag: user.PHONE_ACCOUNTS_QUOTES,
  },
  {
    title: 'Invoices',
    icon: <InvoiceOutlined color="currentcolor" />,
    screen: 'invoicelistPage',
    userFlag: user.PHONE_ACCOUNTS_INVOICES,
  },
  {
    title: 'Expenses',
    icon: <Receipt />,
    screen: 'expenselistPage',
    userFlag: user.PHONE_ACCOUNTS_EXPENSES,
  },
  {
    title: 'Payments',
    icon: <Contactless />,
    screen: 'invoicePaymentListPage',
    userFlag: user.PHONE_ACCOUNTS_PAYMENTS,
  },
];
