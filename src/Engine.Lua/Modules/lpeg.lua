-- The module "lpeg": composable text patterns. A pattern's `run` takes the text, a position and the match state, and returns the position
-- after the match, or nothing.
-- While matching, captures are only recorded in state.notes, as: the capture's reader, its start, its inner captures, `false`, its end.
-- They are turned into values once the whole match has succeeded.
local byte = string.byte
local char = string.char
local find = string.find
local sub = string.sub
local gsub = string.gsub
local error = error
local pairs = pairs
local select = select
local setmetatable = setmetatable
local tostring = tostring
local type = type
local unpack = table.unpack

local lpeg, Pattern = {}, {}
local names = setmetatable({}, { __mode = "k" })        -- the names of group captures, by their readers
Pattern.__index = Pattern
Pattern.__metatable = false
Pattern[Pattern] = true                         -- tells patterns from other tables

local function new(run, set) return setmetatable({ run = run, set = set }, Pattern) end

-- ---- basic patterns

local function from_set(set)
    return new(function(text, at) if set[byte(text, at)] then return at + 1 end end, set)
end

function lpeg.S(letters)
    local set = {}
    for i = 1, #letters do set[byte(letters, i)] = true end
    return from_set(set)
end

function lpeg.R(...)
    local set = {}
    for _, range in pairs({ ... }) do
        for b = byte(range, 1), byte(range, 2) do set[b] = true end
    end
    return from_set(set)
end

-- Returns, or adds to `patterns`, a pattern for each class of characters.
function lpeg.locale(patterns)
    patterns = patterns or {}
    for name, class in pairs({
        alnum = "%w", alpha = "%a", cntrl = "%c", digit = "%d", graph = "%g", lower = "%l",
        print = "[%g ]", punct = "%p", space = "%s", upper = "%u", xdigit = "%x",
    }) do
        local set = {}
        for b = 0, 255 do set[b] = find(char(b), class) and true end
        patterns[name] = from_set(set)
    end
    return patterns
end

function lpeg.type(value) return type(value) == "table" and value[Pattern] and "pattern" or nil end

function lpeg.V(name)
    return new(function(text, at, state)
        local rule = state.rules and state.rules[name]
        if not rule then error(("there is no rule '%s' here"):format(tostring(name)), 0) end
        return rule.run(text, at, state)
    end)
end

local function grammar(rules)
    local start, own = 1, {}
    for name, rule in pairs(rules) do
        if name == 1 and type(rule) == "string" then start = rule else own[name] = lpeg.P(rule) end
    end
    if not own[start] then error(("the grammar has no rule '%s' to start with"):format(tostring(start)), 3) end
    return new(function(text, at, state)
        local outer = state.rules
        state.rules = own
        local stop = own[start].run(text, at, state)
        state.rules = outer
        return stop
    end)
end

function lpeg.P(value)
    local kind = type(value)
    if kind == "table" then return value[Pattern] and value or grammar(value) end
    if kind == "string" then
        local length = #value
        return new(function(text, at) if sub(text, at, at + length - 1) == value then return at + length end end)
    end
    if kind == "number" and value >= 0 then return new(function(text, at) if value <= #text + 1 - at then return at + value end end) end
    if kind == "number" then return new(function(text, at) if value < at - #text - 1 then return at end end) end
    if kind == "boolean" then return new(function(_, at) return value and at or nil end) end
    if kind == "function" then return lpeg.Cmt(true, value) end
    error(("a %s can't be a pattern"):format(kind), 2)
end

local P = lpeg.P

-- ---- combinators; a failed alternative discards its recorded captures

function Pattern.__mul(a, b)
    a, b = P(a).run, P(b).run
    return new(function(text, at, state)
        local middle = a(text, at, state)
        if middle then return b(text, middle, state) end
    end)
end

function Pattern.__add(a, b)
    a, b = P(a), P(b)
    if a.set and b.set then
        local set = {}
        for letter in pairs(a.set) do set[letter] = true end
        for letter in pairs(b.set) do set[letter] = true end
        return from_set(set)
    end
    a, b = a.run, b.run
    return new(function(text, at, state)
        local noted = state.count
        local stop = a(text, at, state)
        if stop then return stop end
        state.count = noted
        return b(text, at, state)
    end)
end

function Pattern.__unm(a)
    a = a.run
    return new(function(text, at, state)
        local noted = state.count
        local stop = a(text, at, state)
        state.count = noted
        if not stop then return at end
    end)
end

function Pattern.__sub(a, b) return -P(b) * P(a) end

function Pattern.__len(a)
    a = a.run
    return new(function(text, at, state) if a(text, at, state) then return at end end)
end

-- Matches if the pattern, of a fixed length, ends here. It consumes nothing and captures nothing.
function lpeg.B(pattern)
    local furthest = 255
    pattern = P(pattern).run
    return new(function(text, at, state)
        local noted = state.count
        for from = at, math.max(at - furthest, 1), -1 do
            local stop = pattern(text, from, state)
            state.count = noted
            if stop == at then return at end
        end
    end)
end

-- pattern^n: at least n repetitions, or at most -n if n is negative. It is greedy.
function Pattern.__pow(a, n)
    local set, least, most = a.set, n, n < 0 and -n or math.huge
    a = a.run
    return new(function(text, at, state)
        local times = 0
        if set then
            while times < most and set[byte(text, at)] do at, times = at + 1, times + 1 end
            return times >= least and at or nil
        end
        while times < most do
            local noted = state.count
            local stop = a(text, at, state)
            if not stop then
                state.count = noted
                break
            end
            times = times + 1
            if stop == at then return at end       -- an empty match would loop for ever
            at = stop
        end
        if times >= least then return at end
    end)
end

-- ---- captures: `read` appends their values to a list and returns the capture's end position

local function capture(inner, read)
    inner = P(inner).run
    return new(function(text, at, state)
        local notes, count = state.notes, state.count
        notes[count + 1], notes[count + 2] = read, at
        state.count = count + 2
        local stop = inner(text, at, state)
        if not stop then return end
        count = state.count
        notes[count + 1], notes[count + 2] = false, stop
        state.count = count + 2
        return stop
    end)
end

local function add(values, value)
    local n = values.n + 1
    values[n], values.n = value, n
end

local function read_next(state, values)
    local read, from = state.notes[state.next], state.notes[state.next + 1]
    state.next = state.next + 2
    return read(state, from, values)
end

local function read_inner(state, values)
    while state.notes[state.next] do read_next(state, values) end
    state.next = state.next + 2
    return state.notes[state.next - 1]
end

-- Returns the inner captures' values, or the whole matched text if there are none.
local function read_or_whole(state, from)
    local values = { n = 0 }
    local to = read_inner(state, values)
    if values.n == 0 then add(values, sub(state.text, from, to - 1)) end
    return values, to
end

function lpeg.C(pattern)
    return capture(pattern, function(state, from, values)
        local inner = { n = 1 }
        local to = read_inner(state, inner)
        inner[1] = sub(state.text, from, to - 1)
        for i = 1, inner.n do add(values, inner[i]) end
        return to
    end)
end

function lpeg.Cc(...)
    local constants, n = { ... }, select("#", ...)
    return capture(true, function(state, _, values)
        for i = 1, n do add(values, constants[i]) end
        return read_inner(state, values)
    end)
end

function lpeg.Cp()
    return capture(true, function(state, from, values)
        add(values, from)
        return read_inner(state, values)
    end)
end

-- An argument that was given to `match` after the position.
function lpeg.Carg(n)
    return capture(true, function(state, _, values)
        if n > state.arguments.n then error(("match has no argument %d"):format(n), 0) end
        add(values, state.arguments[n])
        return read_inner(state, values)
    end)
end

-- Group capture. A named group yields no value, but sets that field in an enclosing Ct, and is there for Cb.
function lpeg.Cg(pattern, name)
    local function read(state, from, values)
        local inner, to = read_or_whole(state, from)
        if name == nil then
            for i = 1, inner.n do add(values, inner[i]) end
        elseif values.fields then values.fields[name] = inner[1] end
        return to
    end
    names[read] = name
    return capture(pattern, read)
end

-- Back capture: the values of the last group of that name. It must be complete, and not lie in another complete capture.
function lpeg.Cb(name)
    return capture(true, function(state, _, values)
        local notes, next, depth = state.notes, state.next, 0
        for at = next - 4, 1, -2 do
            if not notes[at] then depth = depth + 1
            elseif depth > 0 then                       -- otherwise a capture begins here that is still open
                depth = depth - 1
                if depth == 0 and names[notes[at]] == name then
                    state.next = at + 2
                    local inner = read_or_whole(state, notes[at + 1])
                    for i = 1, inner.n do add(values, inner[i]) end
                    state.next = next
                    return read_inner(state, values)
                end
            end
        end
        error(("there is no group '%s' before this"):format(tostring(name)), 0)
    end)
end

-- Fold capture: f(f(first, second), third) and so on. A capture with several values gives them all to its call.
function lpeg.Cf(pattern, f)
    return capture(pattern, function(state, _, values)
        local first = { n = 0 }
        if state.notes[state.next] then read_next(state, first) end
        if first.n == 0 then error("a fold needs a first value", 0) end
        local result = first[1]
        while state.notes[state.next] do
            local inner = { n = 0 }
            read_next(state, inner)
            result = f(result, unpack(inner, 1, inner.n))
        end
        add(values, result)
        return read_inner(state, values)
    end)
end

-- Match-time capture: f gets the text, the position after the match and the pattern's values. It returns whether the match holds, or the
-- position where it ends, and then the capture's values.
function lpeg.Cmt(pattern, f)
    pattern = P(pattern).run
    return new(function(text, at, state)
        local noted = state.count
        local stop = pattern(text, at, state)
        if not stop then return end
        local inner = { n = 0 }
        state.next = noted + 1
        while state.next <= state.count do read_next(state, inner) end
        state.next, state.count = 1, noted
        if inner.n == 0 then add(inner, sub(text, at, stop - 1)) end

        local results = table.pack(f(text, stop, unpack(inner, 1, inner.n)))
        if not results[1] then return end
        if results[1] ~= true then
            if type(results[1]) ~= "number" or results[1] < stop or results[1] > #text + 1 then
                error("the function of Cmt returned no valid position", 0)
            end
            stop = results[1]
        end
        return lpeg.Cc(unpack(results, 2, results.n)).run(text, stop, state)
    end)
end

function lpeg.Ct(pattern)
    return capture(pattern, function(state, _, values)
        local made = {}
        local inner = { n = 0, fields = made }
        local to = read_inner(state, inner)
        for i = 1, inner.n do made[i] = inner[i] end
        add(values, made)
        return to
    end)
end

-- Substitution capture: the matched text, with each inner capture's match replaced by its value.
function lpeg.Cs(pattern)
    return capture(pattern, function(state, from, values)
        local parts = {}
        while state.notes[state.next] do
            local start, inner = state.notes[state.next + 1], { n = 0 }
            local stop = read_next(state, inner)
            if inner.n > 0 then
                parts[#parts + 1] = sub(state.text, from, start - 1)
                parts[#parts + 1] = inner[1]
                from = stop
            end
        end
        local to = read_inner(state, values)
        parts[#parts + 1] = sub(state.text, from, to - 1)
        add(values, table.concat(parts))
        return to
    end)
end

-- pattern / what, where `what` is a string (%1 is the first capture, %0 the match), a capture's number, a table or a function.
function Pattern.__div(pattern, what)
    local kind = type(what)
    if kind ~= "string" and kind ~= "number" and kind ~= "table" and kind ~= "function" then
        error(("a pattern can't be divided by a %s"):format(kind), 2)
    end
    return capture(pattern, function(state, from, values)
        local inner, to = read_or_whole(state, from)
        if kind == "function" then
            local results = table.pack(what(unpack(inner, 1, inner.n)))
            for i = 1, results.n do add(values, results[i]) end
        elseif kind == "table" then
            if what[inner[1]] ~= nil then add(values, what[inner[1]]) end
        elseif kind == "number" then
            if what > inner.n then error(("there is no value %d"):format(what), 0) end
            if what > 0 then add(values, inner[what]) end
        else
            add(values, (gsub(what, "%%(.)", function(sign)
                if sign == "0" then return sub(state.text, from, to - 1) end
                if not tonumber(sign) then return sign end
                return inner[tonumber(sign)] or error(("there is no value %%%s"):format(sign), 0)
            end)))
        end
        return to
    end)
end

-- ---- matching

-- Matches at position `from`; the match needn't reach the end of the text. Returns the captures, the position after the match if there are
-- none, or nil on failure.
function lpeg.match(pattern, text, from, ...)
    from = from or 1
    if from < 0 then from = math.max(#text + from + 1, 1) end
    local state = { text = text, notes = {}, count = 0, next = 1, arguments = table.pack(...) }
    local stop = P(pattern).run(text, math.min(math.max(from, 1), #text + 1), state)
    if not stop then return nil end
    local values = { n = 0 }
    while state.next <= state.count do read_next(state, values) end
    if values.n == 0 then return stop end
    return unpack(values, 1, values.n)
end

Pattern.match = lpeg.match

return lpeg
