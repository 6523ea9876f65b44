namespace WrackleGame;

/// <summary>The menu key for those who play with the mouse alone. On the chart it leads back to the town.</summary>
public sealed class CornerMenuButton : UIInteractable
{
    [Authored] TermRef _menu, _backToTown;
    [Authored] Sprite _menuSign = null!, _townSign = null!;

    /// <summary>A chart that can't be closed has the menu, as the town does.</summary>
    public static bool LeadsToTown => UIManager.State == UIState.Map && WorldMapManager.WorldMap is not { StaysOpen: true };

    /// <summary>For the tooltip to name: the key itself is the <see cref="WrackleInputManager"/>'s.</summary>
    public override int CtlmapAction => CtlmapConsts.Action.Escape;

    protected override void OnLateFrame() =>
        (Get<Tooltip>()!.LocalizedText, Get<Image>()!.Sprite) = LeadsToTown ? (_backToTown, _townSign) : (_menu, _menuSign);

    public override void Interact()
    {
        base.Interact();
        if (LeadsToTown) WrackleInputManager.CancelTopmost();
        // A question that wants a text, such as the town's name, has to be answered first.
        else if (UIManager.State != UIState.Typing) GameManager.UIManager?.OpenGameMenu();
    }
}
