type Part = string | number | null | undefined;

/** The parts of an address, as locations keep them. */
export interface AddressParts {
  address1?: Part;
  address2?: Part;
  city?: Part;
  state?: Part;
  postcode?: Part;
  country?: Part;
}

/** In one line, as search boxes and forms hold it: "2 Low St Ryde 2112 NSW Australia". */
export const addressLine = (address: AddressParts): string => {
  const { address1, address2, city, postcode, state, country } = address;
  return join(' ', address1, address2, city, postcode, state, country);
};

/** As lists of choices show it: "2 Low St, Ryde, NSW, 2112 Australia". */
export const addressChoice = (address: AddressParts): string => {
  const { address1, address2, city, postcode, state, country } = address;
  return join(', ', join(' ', address1, address2), city, state, join(' ', postcode, country));
};

const join = (separator: string, ...parts: Part[]): string =>
  parts
    .map((part) => String(part ?? '').trim())
    .filter(Boolean)
    .join(separator);
