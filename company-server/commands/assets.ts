/*
 * Answers the commands of the asset register: lists by type, choices for forms, the editor, and
 * the photos, files and notes of an asset. An asset holds just the ids of its type, client,
 * location and zone, and place looks up the words for them when an answer needs them. Saving in
 * the editor also files a full copy under assetChanges, which fetchAsset returns as the history.
 * Attachments and notes are lists of their own, matched by assetID.
 */
import {
  byId,
  type Entry,
  find,
  inWords,
  membersOf,
  now,
  sameId,
  save,
  search,
} from '../entries.ts';
import type { Command, Family, Fields, SampleCompany } from '../types.ts';
import { withAddress } from '../with-address.ts';
import { workerOf } from '../worker.ts';

const ofType = (schemaID: unknown, { data }: SampleCompany): Entry[] =>
  data.assets.filter((asset) => sameId(asset.schemaID, schemaID));

/**
 * A missing company name or zone becomes empty text, while missing address parts stay undefined;
 * fetchAsset filters those out of its location line.
 */
const place = (asset: Entry | undefined, { data }: SampleCompany): Fields => {
  const { address1, address2, city, postcode } = membersOf(data.locations, asset?.locationID);
  const companyName = membersOf(data.clients, asset?.clientID).companyName ?? '';
  const zoneValue = membersOf(data.zones, asset?.zoneID).value ?? '';
  return { companyName, address1, address2, city, postcode, zoneValue };
};

/** How forms ask for the assets of a whole location. */
const WHOLE_LOCATION = ['', '-', 'All Zones'];

const KILOMETRES_PER_DEGREE = 111.2;

/** Near enough for a sample: on a flat map. */
function nearestFirst(assets: Entry[], { latitude, longitude }: Fields): Entry[] {
  // Degrees of longitude get narrower away from the equator. At latitude 60 the factor is 0.5, so
  // one degree east counts as 55.6 km instead of 111.2.
  const east = Math.cos((Number(latitude) * Math.PI) / 180);
  const distanceTo = (asset: Entry): number =>
    KILOMETRES_PER_DEGREE *
    Math.hypot(
      Number(asset.latitude) - Number(latitude),
      (Number(asset.longitude) - Number(longitude)) * east,
    );
  // Works on copies, so that __distance, which depends on who asks, does not end up in the
  // register.
  return assets
    .map((asset) => ({ ...asset, __distance: distanceTo(asset) }))
    .sort((one, other) => one.__distance - other.__distance);
}

const fetchByPage: Command = ({ schemaID, page, query, amount, extra }, company) => {
  const { clientID, locationID, zone, latlng } = (extra ?? {}) as Fields;
  // A filter that was not sent lets every asset of the type through. Zones are compared by their
  // text and not by id, which is why place is needed here.
  const asked = ofType(schemaID, company).filter(
    (asset) =>
      (!clientID || sameId(asset.clientID, clientID)) &&
      (!locationID || sameId(asset.locationID, locationID)) &&
      (WHOLE_LOCATION.includes(String(zone ?? '')) || place(asset, company).zoneValue === zone),
  );
  // The order has to be settled before search picks the page, or the nearest assets could land on
  // a later one.
  const inOrder = latlng ? nearestFirst(asked, latlng as Fields) : asked;
  // The place is added after the search, so the query does not see the client's name or the
  // address.
  const results = search(inOrder, query, page, Number(amount)).map((asset) => ({
    ...asset,
    ...place(asset, company),
  }));
  return { results, serverTime: now() };
};

/**
 * Files the columns under their names: a column { column: 'serial' } is found under serial,
 * whatever its key was. An unknown type gives an empty object.
 */
const columnsByName = (schemaID: unknown, { data }: SampleCompany): Fields =>
  Object.fromEntries(
    Object.values(data.assetColumns[String(schemaID)] ?? {}).map((column) => [
      column.column,
      column,
    ]),
  );

/**
 * Unlike in fetchByPage, the client must match here, and a location of 0 stands for all of them.
 * The list is not split into pages.
 */
const fetchForForm: Command = ({ schemaID, clientID, locationID, zone }, company) => ({
  results: ofType(schemaID, company).filter(
    (asset) =>
      sameId(asset.clientID, clientID) &&
      (!Number(locationID) || sameId(asset.locationID, locationID)) &&
      (WHOLE_LOCATION.includes(String(zone ?? '')) || place(asset, company).zoneValue === zone),
  ),
  schema: columnsByName(schemaID, company),
  schemaName: find(company.data.assetTypes, schemaID)?.title,
});

const addressOf = (file: Entry | undefined, company: SampleCompany): string =>
  withAddress(file as Entry, company).url as string;

/** Asset 0 is a new one: an empty record of its type. */
const fetchAsset: Command = ({ schemaID, assetID }, company) => {
  const { data } = company;
  const asset = find(data.assets, assetID);
  if (!asset && Number(assetID)) return { error: 'This asset is not in the register.' };
  // The posted type matters for a new asset; an existing one goes by its own.
  const type = find(data.assetTypes, asset?.schemaID ?? schemaID);
  const { companyName, address1, city, zoneValue } = place(asset, company);
  // The history is turned round to begin with the latest change. The filter has made a new list by
  // then, so assetChanges keeps its order.
  return {
    id: asset?.id ?? 0,
    schemaId: type?.id,
    asset: asset ?? { schemaID, name: '', number: '', clientID: 0, locationID: 0, zoneID: 0 },
    imageURL: asset?.imageID ? addressOf(find(data.attachments, asset.imageID), company) : '',
    clientName: companyName,
    location: [address1, city].filter(Boolean).join(', '),
    zoneValue,
    schemaAssetType: type?.assetType,
    schemaTypeArray: columnsByName(type?.id, company),
    schemaEnums: data.assetChoices,
    schemaOptions: type?.options,
    historyData: data.assetChanges.filter((change) => sameId(change.assetID, asset?.id)).reverse(),
  };
};

/** `data[details[serial]]` arrives as `details[serial`. */
const OWN_COLUMN = /^details\[/;

/** Forms tie an asset to a client and location; the editor sends all of it. */
const saveAsset: Command = (fields, company) => {
  const { schemaID, assetID, data: posted } = fields;
  const { data } = company;
  // These two are stored under other names, locationID and zoneID, and just when they were sent;
  // otherwise Number(undefined) would put NaN in their place.
  const { clientLocationID, clientZoneID, ...values } = posted as Fields;
  const asset = save(data.assets, assetID, {
    ...Object.fromEntries(
      Object.entries(values).map(([name, value]) => [name.replace(OWN_COLUMN, ''), value]),
    ),
    schemaID: Number(schemaID),
    ...(clientLocationID !== undefined && { locationID: Number(clientLocationID) }),
    ...(clientZoneID !== undefined && { zoneID: Number(clientZoneID) }),
  });
  // The number can be made up only after saving, when a new asset has its id: 12 gives A-12. It
  // comes before the history entry so that the copy has it too.
  asset.number ||= `A-${asset.id}`;
  const { companyName, address1 } = place(asset, company);
  // The id of 0 must follow the spread: the copy becomes a new entry instead of taking the asset's
  // id, which goes into assetID.
  save(data.assetChanges, 0, {
    ...asset,
    id: 0,
    assetID: asset.id,
    client: companyName,
    location: address1,
    dateFormat: inWords(now()),
    diff: { __doneByUser: workerOf(fields, company).username },
  });
  return { assetID: asset.id, schemaID: asset.schemaID, schemaId: asset.schemaID, data: asset };
};

/**
 * The words are added to a copy; the stored note keeps the time itself.
 */
const shownNote = (note: Entry): Entry => ({
  ...note,
  dateFormat: inWords(note.dateCreated),
});

const attachmentsOf =
  (kind: string): Command =>
  ({ assetID }, company) => {
    const attachments = company.data.attachments.filter(
      (entry) => sameId(entry.assetID, assetID) && entry.kind === kind,
    );
    return {
      payload: byId(attachments.map((entry) => ({ ...entry, serving: addressOf(entry, company) }))),
    };
  };

/** Says where the file goes. A cover photo becomes the asset's own. */
const addAttachment =
  (kind: string): Command =>
  ({ assetID, ext, name, desc, coverPhoto }, company) => {
    const { attachments, assets } = company.data;
    const entry = save(attachments, 0, { assetID, kind, name, description: desc });
    const file = `asset-${entry.id}.${ext}`;
    entry.file = file;
    // fetchAsset turns this id into the imageURL of the asset.
    if (coverPhoto) save(assets, assetID, { imageID: entry.id });
    return { resourceID: entry.id, upload_url: company.uploadAddress(file), verb: 'PUT' };
  };

export const assets: Family = {
  fetchSchemas: (_, { data }) => ({
    schemas: byId(data.assetTypes),
    cols: data.assetColumns,
    enums: data.assetChoices,
  }),
  checkPermission: () => ({ result: true }),
  fetchByPage,
  fetchForForm,
  fetchAsset,
  saveAsset,
  getPhotos: attachmentsOf('photo'),
  getResources: attachmentsOf('resource'),
  addPhotoV2: addAttachment('photo'),
  addResourceV2: addAttachment('resource'),
  getNotes: ({ assetID }, { data }) => ({
    payload: data.assetNotes.filter((note) => sameId(note.assetID, assetID)).map(shownNote),
  }),
  addNote: (fields, company) => {
    const { assetID, note } = fields;
    const userName = workerOf(fields, company).username;
    return shownNote(
      save(company.data.assetNotes, 0, { assetID, note, userName, dateCreated: now() }),
    );
  },
};
