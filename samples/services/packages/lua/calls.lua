-- Each service's calls, as a game's scripts would make them. A call gets a function, answer(is_good, text).
-- `expects` lists the outcomes whose answer isn't the usual one: good for succeed, bad for fail and cancel, none for silent.
local json = require "rapidjson"
local frames = require "shared.frames"
local AuthError = ZVLoginService.AuthError
local AuthType = ZVLoginService.AuthType
local LoginManager = ZVLoginService.LoginManager

local SUCCEED = CmpUtil.ShowCmpState.Succeed
local ALWAYS = { fail = "good", cancel = "good", silent = "good" }
local MUTE = { fail = "none", cancel = "none" }

local social = FacebookSDKManager.GetInstance()
local calls = {}

local function sign_in(provider)
    return function(answer)
        LoginManager.Login(provider, function(info)
            if info.errCode == AuthError.None then answer(true, "Signed in as " .. info.displayName) else answer(false, info.message) end
        end)
    end
end

-- The social network's callbacks get one array: success, state and message.
local function social_answer(answer, on_success)
    return function(result)
        if result[0] then on_success(result) else answer(false, ("State %d. %s"):format(result[1], result[2])) end
    end
end

local function friends(answer)
    social:LoginAutomatically(social_answer(answer, function()
        social:GetFriendsPicture(function(has_all, pictures)
            calls.show_friends(social.FriendList, pictures)
            answer(has_all, ("%d friends, %d invitations"):format(social.FriendList.Count, social.InviteRequestList.Count))
        end)
    end), nil)
end

local function watch(is_singleton)
    return function(answer)
        local manager = Advertisement.VideoAdvertisementManager({ ServicesShow.NewGenerator(is_singleton) }, nil, 0)
        local has_shown
        local function finish(is_good, text)
            manager:Stop()
            answer(is_good, text)
        end
        Advertisement.VideoAdvertisementManager.Instance = manager
        manager:SetOnLoadAdvertisementSuccessfullyListener(function() has_shown = has_shown or manager:Show() end)
            :SetOnLoadAdvertisementFailedListener(function(_, _, _, why) finish(false, "No video: " .. why) end)
            :SetOnAdvertisementPerformCompleteListener(function() finish(true, "Watched to its end") end)
            :SetOnAdvertisementPerformFailedListener(function() finish(false, "Not watched to its end") end)
            :Load(true)
    end
end

-- Listeners of interstitials add up, so they are set once.
local interstitial_answer
local function interstitial(answer)
    if not interstitial_answer then
        local function failed(_, code) interstitial_answer(false, "Error " .. code) end
        local function closed() interstitial_answer(true, "Shown and closed") end
        MaxSDKUtil.SetInterstitialAdCallback(function() MaxSDKUtil.ShowInterstitialAd(nil) end, failed, failed, closed)
    end
    interstitial_answer = answer
    MaxSDKUtil.LoadInterstitial()
end

-- For calls without a callback: answers if a stand-in was given something.
local function tracked(send)
    return function(answer)
        local before = ServicesShow.CallCount
        send()
        frames.after(0.2, function()
            if ServicesShow.CallCount > before then answer(true, "The event was passed on") end
        end)
    end
end

local function send_link(answer)
    MsgManager.SetMsgToLuaCbk(function(key, text)
        if key ~= "user:action_deep_link_received" then return end
        ConfigUtil.ModifyField(ConfigType.DeepLink, JSONObject("{}"))
        local link = json.decode(text)
        answer(true, ("Action %s, from %s"):format(link.action, link.msg_param.from))
    end)
    ServicesShow.OpenLink("quillarbet://open?action=gift&from=Bram%20Oakes")
end

calls.rows = {
    { service = "consent", title = "Consent", { label = "Ask again", expects = { cancel = "good" }, run = function(answer)
        CmpUtil.ReShowCmp(function(state)
            answer(state == SUCCEED, state == SUCCEED and "The player has answered" or "The service didn't start")
        end)
    end } },
    { service = "google", title = "Sign-in", { label = "Google", run = sign_in(AuthType.Google) } },
    { service = "social", title = "Social network",
        { label = "Sign in", run = sign_in(AuthType.Facebook) },
        { label = "Friends", run = friends },
        { label = "Invite", run = function(answer)
            local function invited(result) answer(true, result[4].Length .. " friends invited") end
            social:InviteFriends("Help me keep the ferry!", social_answer(answer, invited), nil, "Quillarbet", "")
        end },
        { label = "Share", run = function(answer)
            social:ShareLink("https://example.org/quillarbet", social_answer(answer, function() answer(true, "Shared") end))
        end } },
    { service = "video", title = "Rewarded video", { label = "Watch", run = watch(false) }, { label = "Singleton", run = watch(true) } },
    { service = "ads", title = "Ad mediation", { label = "Interstitial", expects = { cancel = "good" }, run = interstitial } },
    { service = "support", title = "Support",
        { label = "Unread", expects = MUTE, run = function(answer)
            AIHelpUtil.SetMsgCountCallback(function(count) answer(true, count .. " unread messages") end)
            AIHelpUtil.StartUnreadMessageCountPolling(tostring(BinDatabase.UserId))
        end },
        { label = "Chat", expects = ALWAYS, run = tracked(function()
            AIHelpUtil.OpenAIHelp("Orla", tostring(BinDatabase.UserId), "1", "guest", "E001", "Hello, Orla!")
        end) } },
    { service = "attribution", title = "Attribution",
        { label = "Event", expects = MUTE, run = tracked(function() StatAdjust.TrackActionName("CustomEvent", { level = "3" }) end) } },
    { service = "analytics", title = "Analytics",
        { label = "Event", expects = ALWAYS, run = tracked(function()
            ZVUtil.SetFirebaseCanLogEvent(true)
            ZVUtil.LogFirebaseEvent("ferry_crossed", nil)
        end) },
        { label = "Push", expects = ALWAYS, run = function(answer)
            ZVUtil.ServerNotification(function(push) answer(true, ("A push id of %d characters"):format(#push)) end)
        end } },
    { service = "gamecenter", title = "Game centre", { label = "Log in", run = function(answer)
        local tries = 0
        local function look()
            tries = tries + 1
            if CGameCenter.IsLogInDone() then
                answer(CGameCenter.GetLocalUser() ~= "", "The user is '" .. CGameCenter.GetLocalUser() .. "'")
            elseif tries < 100 then
                frames.after(0.2, look)
            end
        end
        CGameCenter.LogIn()
        look()
    end } },
    { title = "Links", { label = "Send a link", expects = ALWAYS, run = send_link } },
}

return calls
