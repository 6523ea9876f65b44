namespace WrackleGame;

/// <summary>Opens a page of the web after asking.</summary>
public sealed class BrowserLink : UiElement
{
    [Authored] string _url = "";
    [Authored] UIEvent.Type _uiEvent;
    [Authored(Default = "ui")] UISettings _settings = null!;

    protected override void OnCreated() => Get<Button>()?.Clicked.Add(OpenLinkDialog);

    public void OpenLinkDialog() =>
        PopUpDialog.Instance?.TryOpenPopUpDialog(_settings.ExternalLinkDialogProperties, answered: isSure =>
    {
        if (!isSure) return;
        UIEvent.Dispatch(_uiEvent);
        App.OpenWebPage.Value(_url);
    });
}
