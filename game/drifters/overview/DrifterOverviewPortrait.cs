using static WrackleGame.DrifterOverview;

namespace WrackleGame;

/// <summary>One face of the <see cref="DrifterOverview"/>: what the drifter is at, and how it fares.</summary>
public sealed class DrifterOverviewPortrait : CustomButton
{
    [Authored] Image _drifterImage = null!;
    [Authored] SceneObject _status = null!;
    [Authored] Image _statusImage = null!;
    [Authored] Image _moraleImage = null!;
    [Authored] FillField _pollutionBar = null!;
    [Authored] SceneObject _mortalDangerWarning = null!;

    DrifterOverview _overview = null!;

    public Agent Drifter { get; private set; } = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        Clicked.Add(LockDrifter);
    }

    public void Initialize(Agent drifter, DrifterOverview overview)
    {
        (Drifter, _overview) = (drifter, overview);
        _drifterImage.Texture = PortraitGenerator.ReturnPortraitTexture(drifter.Descriptor);
        _statusImage.Sprite = drifter.Assignment?.Project.Properties.Icon;
        _status.SetActive(_statusImage.Sprite is not null);
        _moraleImage.Sprite = drifter.Morale.CurrentMoraleCategory?.Icon;
        _moraleImage.SceneObject.SetActive(overview.Filter == Filters.Morale);
        _pollutionBar.SceneObject.SetActive(overview.Filter == Filters.Pollution);
        _pollutionBar.Value = drifter.Vitals.Pollution.LevelNormalized;
        _mortalDangerWarning.SetActive(drifter.Vitals.IsInMortalDanger());
    }

    public void LockDrifter()
    {
        if (!Drifter.Exists() || UIManager.State != UIState.Normal) return;
        if (_overview.Filter == Filters.Leveled)
        {
            GameManager.UIManager?.DisplayPanel(PanelID.ExpertisePanel, Drifter);
            return;
        }
        Selector.Select(Drifter.SceneObject, ObjectType.CommunityMember, playSelectionSound: true);
        if (_overview.Filter == Filters.Morale) UIEvent.Dispatch(UIEvent.Type.ToggleAgentPanelMoraleTab);
    }

    protected override void ShowLook(Look look, bool instantly)
    {
        base.ShowLook(look, instantly);
        if (!_overview.Exists()) return;
        if (HasPointer || IsSelected && WrackleInputManager.IsJoystick) _overview.ShowName(this);
        else _overview.HideName(this);
    }
}
