namespace WrackleGame;

/// <summary>What can lie before the player, from the back to the front.</summary>
public enum Front
{
    World,
    /// <summary>Beside the view, as the dock and the drawer.</summary>
    Panel,
    Tool,
    /// <summary>Over the town.</summary>
    Window,
    /// <summary>It has taken the town out of the player's hands.</summary>
    Talk,
    /// <summary>Whatever stops the game.</summary>
    Menu,
    Question,
}
