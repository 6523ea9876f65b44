namespace WrackleGame;

/// <summary>The menu key for those who play with the mouse alone. On the chart it leads back to the town.</summary>
public sealed class CornerMenuButton : UiElement
{
    protected override void OnCreated() => Get<Button>()!.Clicked.Add(Press);

    static void Press()
    {
        if (UIManager.State == UIState.Map) WrackleInputManager.CancelTopmost();
        // A question that wants a text, such as the town's name, has to be answered first.
        else if (UIManager.State != UIState.Typing) GameManager.UIManager?.OpenGameMenu();
    }
}
