/*
 * Two buttons that compare the cursor manager's current tool with their own to decide between
 * activating and deactivating it. The first also hands InvokeOnTrigger to the activation, to
 * restore its tooltip after a cancel.
 */
namespace WrackleGame;

/// <summary>A button that takes a tool in hand, and puts it away again.</summary>
public sealed class CursorPropertiesUIInteractable : UIInteractable
{
    [Authored] CursorProperties _cursorProperties = null!;
    [Authored] TermRef _tooltipMessageDefault;
    [Authored] TermRef _tooltipMessageActive;

    public override void Interact()
    {
        if (GameManager.CursorManager is not { } cursor) return;
        if (cursor.Properties != _cursorProperties)
        {
            // Only taking the tool runs the base; on a cancel InvokeOnTrigger raises Triggered
            // itself.
            base.Interact();
            cursor.Activate(_cursorProperties, InvokeOnTrigger);
            Get<TooltipButton>()?.SetTooltipMessage(_tooltipMessageActive);
        }
        else if (_cursorProperties.CanBeDeactivated) cursor.Deactivate(cancelled: true);
        else DisplayExitPanel();
    }

    public void InvokeOnTrigger(CursorProperties properties, bool cancelled)
    {
        // A call that is no cancel leaves the active tooltip in place.
        if (!cancelled) return;
        Get<TooltipButton>()?.SetTooltipMessage(_tooltipMessageDefault);
        Triggered.Raise();
    }

    public bool DisplayExitPanel() => _cursorProperties.DisplayExitPanel();
}

/// <summary>The same without words: it switches a tool on and off.</summary>
public sealed class CursorPropertyUIInteractable : UIInteractable
{
    [Authored] CursorProperties _cursorProperties = null!;

    public override void Interact()
    {
        // Runs for switching off too, and even without a cursor manager.
        base.Interact();
        if (GameManager.CursorManager is not { } cursor) return;
        if (cursor.Properties == _cursorProperties) cursor.Deactivate(cancelled: true);
        else cursor.Activate(_cursorProperties);
    }
}
