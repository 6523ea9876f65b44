namespace WrackleGame;

/// <summary>Now and then shows above a drifter what troubles it most.</summary>
public sealed class MoraleWarning : MoraleWidget
{
    [Authored] SceneObject _warningSceneObject = null!;
    [Authored] WorldInteractable _canvas = null!;
    [Authored] Image _iconImage = null!;
    [Authored] RangedFloat _displayInterval = new(45, 75);
    [Authored] float _displayTime = 10;

    // Dice of its own: it counts real time, which must not change the town's luck.
    Dice _dice = new(0);

    float _currentTimer, _displayTimer;
    MoraleEffect? _mostPressing;

    public bool IsActive() => _warningSceneObject.ActiveSelf;

    public override void UpdateAgent(Agent agent)
    {
        _dice = new(agent.Descriptor.UniqueID);
        base.UpdateAgent(agent);
        // So that drifters who came together don't complain in step.
        _currentTimer = _dice.Range(0, DrawInterval());
    }

    protected override void OnLateFrame()
    {
        var delta = GameSpeedManager.PausableUnscaledDeltaTime;
        if (IsActive()) _warningSceneObject.SetActive((_displayTimer += delta) < _displayTime);
        else if (_mostPressing is not null && (_currentTimer -= delta) <= 0) DisplayWarning();
        if (!IsActive()) return;
        _canvas.FaceCamera();
        _canvas.ScaleToCamera();
    }

    protected override void UpdateMorale(Morale morale)
    {
        var before = _mostPressing;
        _mostPressing = morale.MoraleEffects.Where(effect => effect.IsActive() && effect.ReturnModifier() < 0)
            .MinBy(effect => effect.ReturnModifier());
        // Only a new trouble starts the wait again: a morale that sinks point by point would put it off for good.
        if (_mostPressing is null || _mostPressing == before) return;
        (_currentTimer, _iconImage.Sprite) = (DrawInterval(), _mostPressing.ReturnSprite());
    }

    void DisplayWarning()
    {
        (_currentTimer, _displayTimer) = (DrawInterval(), 0);
        _warningSceneObject.SetActive(
            Agent.OrNull() is { IsAlive: true, IsSleeping: false } shown && shown.IsInPlayerCommunity());
    }

    float DrawInterval() => _dice.Range(_displayInterval.Minimum, _displayInterval.Maximum);
}
