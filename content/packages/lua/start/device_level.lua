-- Decides the device level once, stores it, and sets what goes with it. The start script calls apply().
local device_level = {}

local LOW, HIGH = 0, 2
local PER_PIXEL, PER_VERTEX = 1, 2

-- Raise this when the rule changes, and every device decides again.
local RULE_VERSION = 1

-- As they appear in GetGPU: without blanks.
local SOFTWARE_RENDERERS = { "llvmpipe", "softpipe", "swiftshader", "basicrender", "software" }

local function decide()
    local gpu = DeviceManager.GetGPU():lower()
    for _, name in ipairs(SOFTWARE_RENDERERS) do
        if gpu:find(name, 1, true) then return LOW end
    end
    return HIGH
end

function device_level.apply()
    if ConfigUtil.GetIntField(ConfigType.DeviceConfigVersion) < RULE_VERSION then
        local level = decide()
        ConfigUtil.ModifyField(ConfigType.DeviceType, JSONObject(level))
        ConfigUtil.ModifyField(ConfigType.DeviceConfigVersion, JSONObject(RULE_VERSION))
        DeviceManager.ResetDeviceLevel(level)

        -- At this first start, the client has chosen the frame rate without knowing the level. One from the developers' menu stays.
        if not Const.IsSetFrameRateManually then
            Const.InitFrameRate()
            DeviceManager.ResetFrameRate(Const.FrameRate)
        end
    end
    DeviceManager.DynamicSetRenderScale()

    -- Ask again, since the option --level goes before the stored level.
    local low = DeviceManager.IsLowLevel()
    ZVUtil.SetPlannerShadow(not low)
    PostProcessingManager.SetMainLightMode(low and PER_VERTEX or PER_PIXEL)
end

return device_level
