using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Lets the wheel of an ordinary mouse count whole notches on the Mac. This SDL tells only a tenth of a slow one.</summary>
static unsafe class MacWheel
{
    const string ObjectiveC = "/usr/lib/libobjc.A.dylib";
    const nint WheelEvent = 22;         // NSEventTypeScrollWheel

    public static void CountNotches()
    {
        if (OperatingSystem.IsMacOS()) SDL_AddEventWatch(&Watch, 0);
    }

    /// <summary>Runs while the Mac hands its event over to SDL, so it can still be asked whether that came from a trackpad.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Watch(nint _, SDL_Event* e)
    {
        if (e->Type != SDL_EventType.SDL_EVENT_MOUSE_WHEEL) return true;
        var told = Ask(Ask(objc_getClass("NSApplication"), "sharedApplication"), "currentEvent");
        // The second question may only be put to a wheel's event: any other would end the program.
        if (Ask(told, "type") != WheelEvent || (byte)Ask(told, "hasPreciseScrollingDeltas") != 0) return true;
        e->wheel.x = Whole(e->wheel.x);
        e->wheel.y = Whole(e->wheel.y);
        return true;
    }

    static float Whole(float notches) => MathF.CopySign(MathF.Ceiling(MathF.Abs(notches)), notches);

    static nint Ask(nint someone, string question) => objc_msgSend(someone, sel_registerName(question));

    [DllImport(ObjectiveC)] static extern nint objc_getClass(string name);
    [DllImport(ObjectiveC)] static extern nint sel_registerName(string name);
    [DllImport(ObjectiveC)] static extern nint objc_msgSend(nint someone, nint selector);
}
