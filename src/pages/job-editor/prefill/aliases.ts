/**
 * The names that companies give the questions of their forms, by what a job answers them with. The
 * lists are gone through in this order, and the last one that has a question's name answers it.
 */
export const aliases = {
  location: [
    ...['ownerAddress', 'propertyInspectedAddress', 'location', 'address', 'jobAddress'],
    ...['clientPostalAddress', 'billingAddress', 'serviceAddress', 'treatedPropertyAddress'],
    ...['p_address', 'postalAddress', 'propertyLocation', 'property_address', 'formLocation_1'],
    ...['treatmentAddress', 'clientaddress', 'propertyaddress', 'property_at', 'atproperty'],
    ...['structureaddress', 'addressOfClient', 'addressOfPropertyInspected', 'purchaserAddress'],
    ...['addressPropertyInspected', 'formCRMLocation_1', 'formCRMLocation'],
  ],
  deliveryLocation: ['deliverylocation', 'delivery'],
  jobType: ['jobType'],
  title: ['title', 'jobtitle'],
  orderNumber: ['orderNumber', 'workNumber', 'workOrder'],
  jobNumber: ['jobNumber'],
  description: ['notes', 'jobnotes', 'jobdescription'],
  dueDate: ['dueDate'],
  dueTime: ['dueTime'],
  workPhone: [
    ...['phone', 'clientPhone', 'purchaserPhone', 'workphone', 'worknumber', 'servicePhone'],
    'formTel_1',
  ],
  mobile: [
    ...['mobile', 'clientPhoneWork', 'cellPhone', 'clientPhone', 'phonenumber', 'phone'],
    ...['purchaserMobile', 'billingPhone1', 'billingPhone', 'mobilePhone'],
  ],
  email: [
    ...['email', 'billingEmail', 'clientEmailAddress', 'emailAddress', 'purchaserEmail'],
    'clientEmail',
  ],
  contactName: ['contactName', 'cname', 'client', 'clientname', 'contact', 'formCRM_1'],
  billingName: [
    ...['serviceName', 'billingName', 'accountTo', 'purchaserName', 'nameOfPrinciple'],
    ...['nameOwnerBuilder', 'buildingOwner', 'clientName', 'clientOccupierName'],
  ],
} as const satisfies Record<string, readonly string[]>;

export type JobValue = keyof typeof aliases;
