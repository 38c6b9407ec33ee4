-- Floating numbers and forced guides, as a script uses them. The scene sets the global Numbers to its panel.
local stack = ZVUINew.GetComponent("HUDTextRpgBattle", Numbers, "stack/numbers")
local WHITE = Color(1, 1, 1, 1)
local BY_SIDE = 1           -- the left side has the player's colours

HudTextControl.InitHudText(Numbers:Find("older"), Vector2(0, 0), false, 0)

function AddNumber(amount)
    local function place(entry) entry.LocalPosition = Vector3(amount > 0 and 40 or -40, 0, 0) end
    stack:Add("", amount, WHITE, 1, 1, place, amount > 0, nil, BY_SIDE)
    if amount > 0 then HudTextControl.hudText:Add("Healed", WHITE, 2) end
end

-- Each guide raises the next.
function ShowGuides(done)
    local layout = ZorvGame.LayoutMgr.Instance
    local index = ZorvGame.LogicModuleIndex.eLM_PanelJoyStick
    local panel = layout:OpenPanel(index).m_ui
    ZVUINew.SetActiveSelf(false, panel.Transform, "panel/dynamic/Map")          -- there is no battle to map
    panel:ShowOperationUI(true)
    panel:InitAccelerateValue({ 21, 22, 23 })
    panel:SetAccelerateValue(1, 21)
    panel:SetGuideAutoFight(true, "Tap here, and the team fights by itself.")
    panel:SetClickAutoFightGuideEvent(function()
        panel:SwitchAutoUseSkill(ZorvGame.AutoFightEnum.Open)
        panel:SetGuideAccelerate(true, "This one speeds the battle up.")
    end)
    panel:SetClickAcceGuideEvent(function()
        panel:SetAccelerateValue(2, 22)
        panel:SetGuideWithTip(true, "A tip can point at any control.", "panel/dynamic/JoyStickMove/JoyStick", nil, 168, 168)
    end)
    panel:SetClickGuideWithTipEvent(function()
        panel:SwitchAutoUseSkill(ZorvGame.AutoFightEnum.Close)
        layout:ClosePanel(index)
        done()
    end)
end
