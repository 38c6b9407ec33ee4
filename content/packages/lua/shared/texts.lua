-- The texts of the player's language: labels by id, and documents of rows with named fields.
local json = require "rapidjson"
local tables = require "shared.tables"

local texts = { FILES = { [0] = "texts_english", [1] = "texts_german" } }        -- by the client's language id

local SEPARATOR = 4           -- the label that stands between thousands

local labels, documents

-- The id of the language that is shown: English if the stored one has no texts.
function texts.language()
    local id = ConfigUtil.GetIntField(ConfigType.LanguageId)
    return texts.FILES[id] and id or 0
end

-- A label with its slots STRING0, STRING1, ... filled.
function texts.get(id, ...)
    local values = { ... }
    return ((labels[tostring(id)] or "id:" .. id):gsub("STRING(%d+)", function(slot) return tostring(values[slot + 1]) end))
end

-- Whether something that the server's tables have can be shown, since this game has the text `id` of a document for it. If not, the log
-- tells once why it is missing.
function texts.can_show(what, document, id)
    local rows = document == "labels" and labels or documents[document] or {}
    local why = ("%s.static.json has no text %s in %s"):format(texts.FILES[texts.language()], id, document)
    return tables.check(rows[tostring(id)] ~= nil, what, why)
end

-- A whole number as the player's language writes it: 1,630 or 1.630.
function texts.number(value)
    return (Util.LongValueToCommaString(value):gsub(",", texts.get(SEPARATOR)))
end

function texts.field(document, id, field)
    local row = documents[document] and documents[document][tostring(id)]
    if not (row and row[field]) then ZVUtil.LogWarning(("The document %s has no text %s in row %s"):format(document, field, id)) end
    return row and row[field] or ""
end

-- Gives the labels of an id that are made from now on the text of another id.
function texts.replace(id, other)
    if labels[tostring(id)] == labels[tostring(other)] then return end
    labels[tostring(id)] = labels[tostring(other)]
    ZVUINew.SetDocLabelData(json.encode(labels))
end

-- Must run before the first window opens, because labels take their texts when they are made.
function texts.start()
    local file = tables.static(texts.FILES[texts.language()])
    labels = file.labels
    documents = file.documents
    ZVUINew.SetDocLabelData(json.encode(labels))
    DataDocm = { GetFieldCustom = texts.field }         -- the fight game calls this global
end

return texts
