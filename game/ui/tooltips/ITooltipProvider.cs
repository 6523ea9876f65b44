namespace WrackleGame;

/// <summary>Anything that can say in a few words what it is.</summary>
public interface ITooltipProvider
{
    /// <summary>The builder is empty and shared: write into it and return its text, or leave it alone.</summary>
    string GetTooltip(TooltipBuilder tooltipBuilder);

    /// <summary>Asked after the text. White leaves the ink as it is.</summary>
    Color GetColor(TooltipBuilder tooltipBuilder) => Color.White;

    /// <summary>What lies below must stay in sight.</summary>
    bool StandsAbove => false;

    /// <summary>It ends at its position, for what lies to the right of that must stay in sight.</summary>
    bool StandsLeft => false;

    /// <summary>In pixels of the screen.</summary>
    Vector2 GetPosition() => this is UiElement ? WrackleInputManager.UIPosition : WrackleInputManager.MousePosition;
}

/// <summary>A parent with something open that the tooltips of its buttons leave in sight: they stand at its left.</summary>
public interface ITooltipNeighbour : IAlive
{
    [OnlyAlive] RectTransform? BesideTooltips { get; }
}

/// <summary>A panel or another parent that knows what the "%NAME%" and the like mean in the tooltips below it.</summary>
public interface ITextVariables : IAlive
{
    string ReplaceVariables(string text);
}
