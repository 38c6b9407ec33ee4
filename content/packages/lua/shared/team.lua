-- The player's heroes and the team that fights, as the server's table "team" has them.
local requests = require "shared.requests"
local tables = require "shared.tables"
local texts = require "shared.texts"

local team = {}

local LEADER_ROLE = 1               -- the battle lets the player steer the first hero of this role

-- The Heroes screen shows each hero as his row of the showcase says.
local function can_show(id)
    local hero = "Hero " .. id
    return texts.can_show(hero, "doc_hero", id)
        and tables.check(ZorvGame.HeroPhotoMgr.GetShowData(id) ~= nil, hero, "CsvHeroShowCfg has no row " .. id)
end

-- If the leader is left out, the next member who can lead takes his place.
tables.trim("team", function(newest)
    local roles = {}
    tables.keep(newest.heroes, function(hero)
        roles[hero.id] = can_show(hero.id) and hero.role or nil
        return roles[hero.id]
    end)
    tables.keep(newest.members, function(id) return roles[id] end)
    for place, id in ipairs(newest.members) do
        if roles[id] == LEADER_ROLE then return table.insert(newest.members, 1, table.remove(newest.members, place)) end
    end
end)

-- All heroes of the player: a list of { id, role, level }.
function team.owned()
    return tables.get("team").heroes
end

function team.hero(id)
    for _, hero in ipairs(team.owned()) do
        if hero.id == id then return hero end
    end
end

-- The id of a hero's skill. Number 1 is the attack, 2 the ultimate, 3 the passive.
function team.skill(id, number)
    return (team.hero(id).skills or id * 100) + number
end

-- The ids of those who fight, the leader first.
function team.heroes()
    return tables.get("team").members
end

-- A hero's place in the team, from 1; nil if he stays at home.
function team.place_of(id)
    for place, member in ipairs(team.heroes()) do
        if member == id then return place end
    end
end

function team.is_full()
    return #team.heroes() >= #tables.static("cards").own_places
end

-- How many heroes sit at home though the team has places for them.
function team.at_home()
    local places = #tables.static("cards").own_places
    return math.min(#team.owned(), places) - #team.heroes()
end

function team.can_lead(id)
    return team.hero(id).role == LEADER_ROLE
end

local function without(id)
    local members = {}
    for _, member in ipairs(team.heroes()) do
        if member ~= id then table.insert(members, member) end
    end
    return members
end

local function send(members, button)
    requests.send("set_team", { members = members }, { button = button })
end

function team.take_along(id, button)
    local members = without(id)
    table.insert(members, id)
    send(members, button)
end

function team.leave_at_home(id, button)
    send(without(id), button)
end

function team.let_lead(id, button)
    local members = without(id)
    table.insert(members, 1, id)
    send(members, button)
end

return team
