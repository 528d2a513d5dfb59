namespace Engine;

/// <summary>The places in a frame at which the engine's systems do their work, in the order in which they come.</summary>
public enum FramePhase
{
    /// <summary>Window events and scripted input become this frame's input state.</summary>
    Input,

    /// <summary>Pointer and key events go out to the UI.</summary>
    UiEvents,

    /// <summary>Finished loads call back. Fixed steps and component updates follow.</summary>
    Assets,

    /// <summary>After the updates, timers and routines, and before the main-thread queue.</summary>
    Tweens,

    /// <summary>Clips, state machines and skeletons pose their objects. Late updates follow.</summary>
    Animation,

    /// <summary>After the late updates, when everything stands where it will be drawn: particles, trails, sound. Layout follows.</summary>
    Effects,

    /// <summary>After layout and mesh rebuild. The only phase that calls GL.</summary>
    Draw,

    /// <summary>After destroyed objects have gone.</summary>
    End,
}
