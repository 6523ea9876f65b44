namespace WrackleGame;

/// <summary>
/// What the panels of buildings and decorations share: the title board, the picture, the salvage button and tabs.
/// </summary>
public abstract class PlaceablePanel : Panel, ISelectableGroupFirstSelectedProvider
{
    [Authored] Label _name = null!;
    [Authored] Image _icon = null!;
    [Authored] TextTooltip _descriptionTooltip = null!;
    [Authored] BuildablePropertiesBar _propertiesBar = null!;
    [Authored] PanelTabContainer _tabs = null!;
    [Authored] ScrollView _pages = null!;
    [Authored] Label _about = null!;
    [Authored] Button _closeButton = null!;
    [Authored] Button _renameButton = null!;
    [Authored] Button _guideButton = null!;
    [Authored] Button _tutorialButton = null!;
    [Authored] Button _salvageButton = null!;
    [Authored] SceneObject _salvageButtonIcon = null!;
    [Authored] SceneObject _salvageButtonCancelIcon = null!;
    [Authored] Tooltip _salvageTooltip = null!;

    PlaceableProperties? _definition;
    TutorialID _tutorialPage;

    protected PanelTabContainer Tabs => _tabs;

    protected SceneObject SalvageButton => _salvageButton.SceneObject;

    public override void Initialize()
    {
        _closeButton.Clicked.Add(() => GameManager.UIManager.OrNull()?.ClosePanel(ID));
        _renameButton.Clicked.Add(PopUpNameChange);
        _guideButton.Clicked.Add(OpenSurvivalGuidePage);
        _tutorialButton.Clicked.Add(OpenTutorialPage);
        _salvageButton.Clicked.Add(() =>
        {
            OnClickSalvageButton();
            EventSystem.SpendPress(hasTurned: true);
        });
    }

    /// <summary>Whoever chose a building and presses once more mustn't switch it off or take it down.</summary>
    public bool TryGetFirstSelected([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out Selectable? control)
    {
        // What stands above the pages takes the thing apart.
        control = _tabs.OpenTab.OrNull() ?? _pages.GetAllInChildren<Selectable>().Find(one => one is not Scrollbar).OrNull()
            ?? _closeButton;
        return true;
    }

    public abstract void PopUpNameChange();

    public abstract void OnClickSalvageButton();

    public void OpenSurvivalGuidePage() =>
        new StringEvent(GameEventType.OpenSurvivalGuidePage, _definition!.SurvivalGuideIdentifier).Dispatch();

    public void OpenTutorialPage() => TutorialEvent.Dispatch(GameEventType.TutorialPanelPopup, _tutorialPage);

    /// <summary>Calls back only when the player confirms.</summary>
    public static void AskForName(string name, Action<string> rename) =>
        PopUpDialog.Instance?.TryPopUpInput(GameManager.Settings!.UISettings.InputNameChange, name, (name, isConfirmed) =>
        {
            if (isConfirmed) rename(name);
        });

    protected void ShowDefinition(PlaceableProperties definition, Sprite? header, string description, TutorialID tutorialPage)
    {
        (_definition, _tutorialPage, _icon.Sprite) = (definition, tutorialPage, header);
        _descriptionTooltip.Text = $"{definition.Name}\n{description}";
        _about.Text = description;
        _pages.GoToTop();
        _propertiesBar.Initialize(definition);
        _guideButton.SceneObject.SetActive(SurvivalGuideManager.HasPage(definition));
        _tutorialButton.SceneObject.SetActive(tutorialPage != TutorialID.None);
    }

    /// <summary>What has no page of its own says what it is for, instead of leaving the paper empty.</summary>
    protected void ShowPages()
    {
        _about.SceneObject.SetActive(false);
        // The last page only lists the other buildings.
        _about.SceneObject.SetActive(!_tabs.Pages.SkipLast(1).Any(PanelTabContainer.HasActiveChild));
        _tabs.Initialize();
    }

    protected void ShowFigures(Buildable building) => _propertiesBar.ShowFigures(building);

    protected void ShowName(string name) => _name.Text = name;

    protected void ShowSalvage(bool isAllowed, TermRef reason, BuildPhase phase, bool cancelsAfterHaul)
    {
        var isCancel = phase.IsBeingSalvaged() || phase == BuildPhase.HaulFrom || cancelsAfterHaul;
        (_salvageButton.Interactable, _salvageTooltip.LocalizedText) = (isAllowed, reason);
        _salvageButtonIcon.SetActive(!isCancel);
        _salvageButtonCancelIcon.SetActive(isCancel);
    }
}
