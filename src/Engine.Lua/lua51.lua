-- Compatibility functions for scripts written for Lua 5.1.
unpack, loadstring = table.unpack, load

function table.getn(t) return #t end

function table.maxn(t)
    local max = 0
    for k in pairs(t) do
        if type(k) == "number" and k > max then max = k end
    end
    return max
end

function table.foreach(t, f)
    for k, v in pairs(t) do
        local result = f(k, v)
        if result ~= nil then return result end
    end
end

function table.foreachi(t, f)
    for i = 1, #t do
        local result = f(i, t[i])
        if result ~= nil then return result end
    end
end

string.gfind = string.gmatch

math.mod = math.fmod
function math.pow(x, y) return x ^ y end
function math.log10(x) return math.log(x, 10) end
function math.ldexp(x, e) return x * 2.0 ^ e end
function math.cosh(x) return (math.exp(x) + math.exp(-x)) / 2 end
function math.sinh(x) return (math.exp(x) - math.exp(-x)) / 2 end
function math.tanh(x) return 1 - 2 / (math.exp(2 * x) + 1) end
