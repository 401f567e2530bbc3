/** What is typed about a parcel; `is_express` as in `Shipment`. */
export const blankParcel = { is_express: 1, express: '', express_no: '', code: '', words: '', express_content: '', delivery: '', cityService: '' }
export type Parcel = typeof blankParcel

export const OWN_RIDER = 2
