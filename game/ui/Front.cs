namespace WrackleGame;

/// <summary>What lies before the player, from the back to the front.</summary>
public enum Front
{
    World,
    /// <summary>Beside the view, as the dock and the drawer.</summary>
    Panel,
    Tool,
    /// <summary>Over the town.</summary>
    Window,
    Talk,
    /// <summary>Whatever stops the game, as the game's menu does.</summary>
    Menu,
    Question,
}
