namespace WrackleGame;

/// <summary>Lets the player choose what the town grows around, and shows the chosen heart afloat meanwhile.</summary>
public sealed class TownheartSelector : UiElement, ICardChoice
{
    [Authored] TownheartToggle[] _toggles = [];
    [Authored] Label _labelName = null!;
    [Authored] Label _labelDescription = null!;
    [Authored] Button _confirmButton = null!;

    readonly Dictionary<TownheartToggle, Buildable> _spawnedTownhearts = [];
    TownheartToggle? _toggleThatIsOn;

    public Signal TownheartSelected { get; } = new();

    protected override void OnCreated()
    {
        base.OnCreated();
        _confirmButton.Clicked.Add(Confirm);
    }

    // After the frame, when the toggle group has settled which one is on.
    protected override void OnLateFrame()
    {
        if (_toggleThatIsOn.Exists()) ShowChoice();
    }

    /// <summary>False when there is nothing to choose from: then the only heart stands already.</summary>
    public bool Activate()
    {
        ShowChoice();
        if (_toggles.Length < 2) SetUpTownheart();
        SceneObject.SetActive(_toggles.Length > 1);
        return SceneObject.ActiveSelf;
    }

    public void Confirm()
    {
        if (!_toggleThatIsOn.Exists()) return;
        ShowChoice();
        SetUpTownheart();
        TownheartSelected.Raise();
        SceneObject.SetActive(false);
    }

    void ShowChoice()
    {
        var toggle = Array.Find(_toggles, candidate => candidate.IsOn).OrNull() ?? _toggles[0];
        if (toggle == _toggleThatIsOn) return;
        if (_toggleThatIsOn.Exists()) _spawnedTownhearts[_toggleThatIsOn].SceneObject.SetActive(false);
        _toggleThatIsOn = toggle;
        var properties = toggle.TownheartProperties;
        _labelName.Text = properties.Name;
        _labelDescription.Text = TextManager.ReplaceVariables(properties.Description, properties);
        if (_spawnedTownhearts.TryGetValue(toggle, out var heart)) heart.SceneObject.SetActive(true);
        else _spawnedTownhearts[toggle] = Townheart.Spawn(properties);
    }

    void SetUpTownheart()
    {
        foreach (var (toggle, heart) in _spawnedTownhearts)
        {
            if (toggle == _toggleThatIsOn) Townheart.SetUp(heart);
            else heart.SceneObject.Destroy();
        }
        _spawnedTownhearts.Clear();
        _toggleThatIsOn = null;
    }
}
