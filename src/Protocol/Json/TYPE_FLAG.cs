namespace TinyJSON;

/// <summary>
/// The first byte of each value in binary JSON. Numbers are little-endian; texts are a length and UTF-8;
/// arrays are a count and values; tables are a count and pairs of a text and a value. Lengths and counts take 4 bytes.
/// </summary>
enum TYPE_FLAG : byte
{
    TYPE_INT8, TYPE_UINT8, TYPE_INT16, TYPE_UINT16, TYPE_INT32, TYPE_UINT32, TYPE_INT64, TYPE_UINT64,
    TYPE_FLOAT,   // not in use
    TYPE_DOUBLE, TYPE_TRUE, TYPE_FALSE, TYPE_NULL, TYPE_STRING, TYPE_ARRAY, TYPE_TABLE,
}
