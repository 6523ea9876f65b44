namespace Keel;

/// <summary>One turn of the game. The order of the stages is a rule that the whole game leans on.</summary>
public static class Frame
{
    sealed class State
    {
        public int Number;
        public readonly List<(int order, Action step)>[] Parts =
            [.. Enum.GetValues<Stage>().Select(_ => new List<(int, Action)>())];
        public readonly Signal AtEnd = new();
    }

    static readonly PerProcess<State> Current = new(() => new());

    public static int Number => Current.Value.Number;

    /// <summary>Gives a part of the engine or the window its place in the frame. Lower orders come first.</summary>
    public static void Join(Stage stage, Action step, int order = 0)
    {
        var parts = Current.Value.Parts[(int)stage];
        var at = parts.FindIndex(part => part.order > order);
        parts.Insert(at < 0 ? parts.Count : at, (order, step));
    }

    /// <summary>Once, after this frame's drawing. What is added while these run waits for the next frame.</summary>
    public static void AtEnd(Action action) => Current.Value.AtEnd.Add(action);

    /// <summary>Runs a whole frame after the given real time.</summary>
    public static void Run(float realSeconds)
    {
        Current.Value.Number++;
        Clock.Advance(realSeconds);
        Devices.BeginFrame();
        InputPlayer.First.BeginFrame();
        RunParts(Stage.Input);

        Lifecycle.StartPending();
        while (Clock.TakePhysicsStep())
        {
            Clock.InPhysicsStep(true);
            FrameHooks.PhysicsStep.Run();
            Try(BodyWorld.Step);
            Try(FlatWorld.StepAll);
            RunParts(Stage.Physics);
            Clock.InPhysicsStep(false);
            Lifecycle.StartPending();
        }

        FrameHooks.Frame.Run();

        Lifecycle.StartPending();
        Routines.RunDue();

        Lifecycle.StartPending();
        Animators.Advance();
        RunParts(Stage.Animation);

        Lifecycle.StartPending();
        FrameHooks.LateFrame.Run();
        Workers.Complete();
        RunParts(Stage.Late);

        Lifecycle.StartPending();
        RunParts(Stage.Layout);
        RunParts(Stage.Drawing);

        RunParts(Stage.End);
        Current.Value.AtEnd.RaiseAndClear();
        Routines.RunEndOfFrame();
        Lifecycle.RemoveDestroyed();
    }

    static void RunParts(Stage stage)
    {
        var parts = Current.Value.Parts[(int)stage];
        for (var i = 0; i < parts.Count; i++) Try(parts[i].step);
    }

    static void Try(Action step)
    {
        try { step(); }
        catch (Exception error) { Log.Exception(error, step.Target); }
    }
}

/// <summary>Where a part of the engine runs within a frame, in this order.</summary>
public enum Stage
{
    /// <summary>After the devices: the UI's pointer and navigation events, then 3D pointer events.</summary>
    Input,
    /// <summary>After each OnPhysicsStep and the rigid bodies: further worlds.</summary>
    Physics,
    /// <summary>After OnFrame, the due routines and the animators.</summary>
    Animation,
    /// <summary>After OnLateFrame: completions of worker tasks.</summary>
    Late,
    Layout,
    /// <summary>Only with a window.</summary>
    Drawing,
    /// <summary>Just before the end-of-frame actions and routines.</summary>
    End,
}
