/**
 * Turns a text table into currency records when the module loads, and picks a currency for a
 * country. Each line of the table is cut at fixed columns, and two short lists of codes say which
 * currencies don't have two decimal places. The records are keyed by their alphabetic code, in the
 * order of the table. Unknown currencies count as having two decimals, and unknown countries get
 * AUD.
 */
interface Currency {
  /**
   * The name that people read, not the code.
   */
  currency: string;
  /**
   * The same as the key of the record in gCurrencyList.
   */
  alphacode: string;
  /**
   * Three digits kept as text, because a number would lose the zero in front of "036".
   */
  numericcode: string;
  /** Decimal places. */
  minorunit: string;
}

/** Alphabetic code, numeric code and name, in the order in which people choose. */
const CURRENCIES = `
USD 840 US Dollar
GBP 826 Pound Sterling
AUD 036 Australian Dollar
NZD 554 New Zealand Dollar
AFN 971 Afghani
BYR 974 Belarussian Ruble
XAF 950 CFA Franc BEAC
ANG 532 Netherlands Antillean Guilder
GTQ 320 Quetzal
KZT 398 Tenge
MKD 807 Denar
NPR 524 Nepalese Rupee
WST 882 Tala
CHE 947 WIR Euro
USS 998 US Dollar (Same day)
BHD 048 Bahraini Dinar
BGN 975 Bulgarian Lev
HRK 191 Kuna
GEL 981 Lari
JMD 388 Jamaican Dollar
CHF 756 Swiss Franc
MZN 943 Mozambique Metical
RUB 643 Russian Ruble
SRD 968 Surinam Dollar
UAH 980 Hryvnia
NOK 578 Norwegian Krone
CDF 976 Congolese Franc
FJD 242 Fiji Dollar
IRR 364 Iranian Rial
ZAR 710 Rand
MDL 498 Moldovan Leu
PLN 985 Zloty
SSP 728 South Sudanese Pound
TRY 949 Turkish Lira
ARS 032 Argentine Peso
BOV 984 Mvdol
COP 170 Colombian Peso
ERN 232 Nakfa
HUF 348 Forint
LVL 428 Latvian Lats
XUA 965 ADB Unit of Account
PYG 600 Guarani
XSU 994 Sucre
TOP 776 Pa'anga
YER 886 Yemeni Rial
EUR 978 Euro
INR 356 Indian Rupee
CLP 152 Chilean Peso
DOP 214 Dominican Peso
HTG 332 Gourde
KWD 414 Kuwaiti Dinar
MVR 462 Rufiyaa
PKR 586 Pakistan Rupee
SCR 690 Seychelles Rupee
TJS 972 Somoni
VUV 548 Vatu
ALL 008 Lek
BZD 084 Belize Dollar
CAD 124 Canadian Dollar
CZK 203 Czech Koruna
KES 404 Kenyan Shilling
MGA 969 Malagasy Ariary
NIO 558 Cordoba Oro
STD 678 Dobra
CHW 948 WIR Franc
UYU 858 Peso Uruguayo
BDT 050 Taka
BIF 108 Burundi Franc
CUP 192 Cuban Peso
GHS 936 Ghana Cedi
JPY 392 Yen
LTL 440 Lithuanian Litas
MMK 104 Kyat
RWF 646 Rwanda Franc
SZL 748 Lilangeni
AED 784 UAE Dirham
AZN 944 Azerbaijan Manat
BRL 986 Brazilian Real
XPF 953 CFP Franc
IQD 368 Iraqi Dinar
LRD 430 Liberian Dollar
MNT 496 Tugrik
QAR 634 Qatari Rial
LKR 144 Sri Lanka Rupee
TMT 934 Turkmenistan New Manat
AMD 051 Armenian Dram
BAM 977 Convertible Mark
COU 970 Unidad de Valor Real
ETB 230 Ethiopian Birr
ISK 352 Iceland Krona
LBP 422 Lebanese Pound
MXN 484 Mexican Peso
PEN 604 Sol
SBD 090 Solomon Islands Dollar
TTD 780 Trinidad and Tobago Dollar
ZMK 894 Zambian Kwacha
AOA 973 Kwanza
BTN 064 Ngultrum
CLF 990 Unidad de Fomento
EGP 818 Egyptian Pound
HNL 340 Lempira
KGS 417 Som
MRO 478 Ouguiya
PAB 590 Balboa
SLL 694 Leone
TZS 834 Tanzanian Shilling
VEF 937 Bolivar
DZD 012 Algerian Dinar
XOF 952 CFA Franc BCEAO
CVE 132 Cabo Verde Escudo
DKK 208 Danish Krone
GNF 324 Guinean Franc
KPW 408 North Korean Won
MWK 454 Malawi Kwacha
NGN 566 Naira
SAR 682 Saudi Riyal
SYP 760 Syrian Pound
UYI 940 Uruguay Peso en Unidades Indexadas (URUIURUI)
BBD 052 Barbados Dollar
KHR 116 Riel
CUC 931 Peso Convertible
GIP 292 Gibraltar Pound
JOD 400 Jordanian Dinar
MOP 446 Pataca
NAD 516 Namibia Dollar
SHP 654 Saint Helena Pound
SEK 752 Swedish Krona
USN 997 US Dollar (Next day)
BSD 044 Bahamian Dollar
BND 096 Brunei Dollar
CRC 188 Costa Rican Colon
GMD 270 Dalasi
ILS 376 New Israeli Sheqel
LYD 434 Libyan Dinar
MAD 504 Moroccan Dirham
RON 946 Romanian Leu
SDG 938 Sudanese Pound
UGX 800 Uganda Shilling
AWG 533 Aruban Florin
BWP 072 Pula
KMF 174 Comorian Franc
FKP 238 Falkland Islands Pound
IDR 360 Rupiah
LSL 426 Loti
MXV 979 Mexican Unidad de Inversion (UDI)
PHP 608 Philippine Peso
SOS 706 Somali Shilling
TND 788 Tunisian Dinar
ZWL 932 Zimbabwe Dollar
XCD 951 East Caribbean Dollar
BOB 068 Boliviano
CNY 156 Yuan Renminbi
SVC 222 El Salvador Colon
HKD 344 Hong Kong Dollar
LAK 418 Lao Kip
MUR 480 Mauritius Rupee
PGK 598 Kina
SGD 702 Singapore Dollar
THB 764 Baht
VND 704 Dong
BMD 060 Bermudian Dollar
KYD 136 Cayman Islands Dollar
DJF 262 Djibouti Franc
GYD 328 Guyana Dollar
KRW 410 Won
MYR 458 Malaysian Ringgit
OMR 512 Rial Omani
RSD 941 Serbian Dinar
TWD 901 New Taiwan Dollar
UZS 860 Uzbekistan Sum
`;

/**
 * This list and the next must stand above gCurrencyList: building it calls decimalPlaces at once,
 * and a const can't be read before its line has run.
 */
const WITHOUT_CENTS =
  'BYR XAF XUA PYG XSU CLP VUV BIF JPY RWF XPF ISK CLF XOF GNF UYI KMF VND DJF KRW';
const IN_THOUSANDTHS = 'BHD KWD IQD JOD LYD TND OMR';

/**
 * Trimming takes off the line breaks at both ends of the table, which would otherwise add a record
 * with an empty code. The keys keep the order of the lines, so moving a line changes what a list
 * of choices shows.
 */
export const gCurrencyList: Record<string, Currency> = Object.fromEntries(
  CURRENCIES.trim()
    .split('\n')
    .map((line) => {
      // The columns are fixed: "AUD 036 Australian Dollar" gives AUD from 0 to 3, 036 from 4 to 7
      // and the name from 8 on. An indented line or a second space would shift them all.
      const alphacode = line.slice(0, 3);
      const numericcode = line.slice(4, 7);
      const minorunit = decimalPlaces(alphacode);
      return [alphacode, { currency: line.slice(8), alphacode, numericcode, minorunit }];
    }),
);

/** Of its amounts; two where nobody knows the currency. */
export const decimalsOf = (currency: string | undefined): number =>
  Number(gCurrencyList[currency ?? '']?.minorunit ?? 2);

/**
 * Gives text, as the records hold it; decimalsOf makes a number of it. JPY gives "0", BHD "3", and
 * AUD, which is in neither list, "2".
 */
function decimalPlaces(code: string): string {
  // This looks for a piece of text, not for a word. It works for whole codes of three letters,
  // because the spaces keep a match from running over two neighbours.
  if (WITHOUT_CENTS.includes(code)) return '0';
  return IN_THOUSANDTHS.includes(code) ? '3' : '2';
}

/**
 * Keys are in lower case, as the lookup asks for them; one in capitals would never be found. Each
 * currency here also has a line in the table above.
 */
const COUNTRY_CURRENCIES = new Map([
  ['br', 'BRL'],
  ['ph', 'PHP'],
  ['ie', 'EUR'],
  ['de', 'EUR'],
  ['au', 'AUD'],
  ['gb', 'GBP'],
  ['us', 'USD'],
  ['ca', 'CAD'],
  ['nz', 'NZD'],
  ['mx', 'MXN'],
  ['za', 'ZAR'],
  ['sg', 'SGD'],
  ['in', 'INR'],
  ['ae', 'AED'],
  ['hk', 'HKD'],
]);

/** The currency of new documents in a country. */
export function countryCodeToCurrency(countryCode?: string | null): string {
  // A missing country becomes the text "undefined" or "null", which is no key, so it ends at AUD
  // like any unlisted one. "IE" is looked up as "ie" and gives EUR.
  return COUNTRY_CURRENCIES.get(String(countryCode).toLowerCase()) ?? 'AUD';
}
