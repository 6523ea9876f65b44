namespace WrackleGame;

/// <summary>What the game reports of its own faults, always with the object concerned.</summary>
public static class Debugger
{
    /// <summary>The marks let a warning stand out where the log is shown as a text of the game.</summary>
    public static void Warning(object? message, object? referencedObject = null) =>
        Log.Warning($"<color=maroon><b>{message}</b></color>", referencedObject);

    /// <summary>The names from the root down to the component's object, as in "Root>Town>Buildable".</summary>
    public static string ReturnComponentPath(Component component) => component.Transform.JoinNames(">");
}
