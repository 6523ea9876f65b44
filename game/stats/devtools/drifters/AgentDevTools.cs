/*
 * Spawns drifters and gulls at the camera's focus point, sets a movement factor that is kept for
 * the whole process, and shows gained experience as popups on request. OnCreated connects the
 * controls, restores the stored athletics values and makes a button for each AgentProfile;
 * BindDrifterControls then connects those for the selected drifter. The panel's changes to the
 * factor meet in OnAthleticsModifierValueChanged, which brings field, slider and stored value
 * together and notifies the town's agents.
 */
namespace WrackleGame;

/// <summary>Adds drifters and gulls, and edits the selected drifter. Ctrl and a right click send him somewhere.</summary>
public sealed partial class AgentDevTools : Component
{
    /// <summary>
    /// Height above the focus point at which a gull appears; drifters appear at the point itself.
    /// </summary>
    const float GullHeight = 20;

    /// <summary>
    /// The factor is kept while the override is off, so switching it on again brings back the last
    /// one.
    /// </summary>
    static readonly PerProcess<(bool IsOn, float Factor)> Athletics = new(() => (false, 1));

    [Authored] Button _spawnDrifterButton = null!, _spawnSeagullButton = null!, _restoreAllButton = null!;
    [Authored] ChildBehaviourCache<AgentDevToolsButton> _specialistButtons = null!;
    [Authored] Toggle _athleticsToggle = null!, _textPopupsToggle = null!;
    [Authored] InputField _athleticsModifierField = null!;
    [Authored] Slider _athleticsModifierSlider = null!;

    /// <summary>Outlives the panel: while it is on, every drifter moves by <see cref="AthleticsModifier"/>.</summary>
    public static bool OverrideAthleticsModifier { get => Athletics.Value.IsOn; set => Athletics.Value.IsOn = value; }

    public static float AthleticsModifier { get => Athletics.Value.Factor; set => Athletics.Value.Factor = value; }

    static Community Town => Community.PlayerCommunity!;

    static Vector3 FocusPoint => CameraController.Instance!.ReturnFocusPoint();

    protected override void OnCreated()
    {
        _spawnDrifterButton.Clicked.Add(SpawnDrifter);
        _spawnSeagullButton.Clicked.Add(SpawnSeagull);
        _restoreAllButton.Clicked.Add(RestoreAllDrifters);
        _textPopupsToggle.ValueChanged.Add(SetSpawnTextPopups);
        _athleticsToggle.SetIsOnWithoutNotify(OverrideAthleticsModifier);
        _athleticsToggle.ValueChanged.Add(ToggleOverrideAthleticsModifier);
        _athleticsModifierSlider.ValueChanged.Add(OnAthleticsModifierValueChanged);
        _athleticsModifierField.EditEnded.Add(text =>
        {
            if (TypedNumbers.TryRead(text, out float value)) OnAthleticsModifierValueChanged(value);
        });
        // Fills the field and slider from the stored factor and fits it to this slider's range.
        OnAthleticsModifierValueChanged(AthleticsModifier);
        // Ordinal order gives the buttons the same sequence in every culture.
        foreach (var profile in Assets.All<AgentProfile>().OrderBy(profile => profile.Name, StringComparer.Ordinal))
            _specialistButtons.Get(active: true).Initialize(profile);
        BindDrifterControls();
    }

    public static void Spawn(ActorDescriptor descriptor) => descriptor.Spawn(Town, FocusPoint);

    public static void SpawnDrifter() => Spawn(AgentDescriptor.CreateInstance());

    public static void SpawnSeagull() =>
        BirdDescriptor.CreateInstance(ActorType.Seagull)!.Spawn(Town, FocusPoint + Vector3.UnitY * GullHeight);

    public static void RestoreAllDrifters() => Town.Agents.ForEach(agent => agent.Vitals.ResetAllVitals());

    static void ToggleOverrideAthleticsModifier(bool value)
    {
        OverrideAthleticsModifier = value;
        OnAttributeUpdated();
    }

    void OnAthleticsModifierValueChanged(float value)
    {
        // The slider's range also limits typed numbers: with a range of 0 to 5, a typed 9 is
        // stored as 5.
        AthleticsModifier = Math.Clamp(value, _athleticsModifierSlider.Min, _athleticsModifierSlider.Max);
        _athleticsModifierField.ShowNumber(value);
        // Set without notifying, because the slider's own change leads here and would call this
        // method again.
        _athleticsModifierSlider.SetValueWithoutNotify(value);
        OnAttributeUpdated();
    }

    /// <summary>
    /// Runs after the new value is stored, so that listeners who work out their attributes again
    /// read the new one.
    /// </summary>
    static void OnAttributeUpdated() => Town.Agents.ForEach(agent => agent.Attributes.AttributesUpdatedEvent.Raise());

    void SetSpawnTextPopups(bool active)
    {
        // Both branches name the same method on the same object, so the removal finds the listener
        // that was added.
        if (active) GameEventDispatcher.AddListener(GameEventType.AgentExperienceGained, SpawnPopup);
        else GameEventDispatcher.RemoveListener(GameEventType.AgentExperienceGained, SpawnPopup);
    }

    void SpawnPopup(GameEvent? gameEvent)
    {
        // Events of another type are passed over. The text has at most two decimals and a point in
        // every culture: 2.5 becomes +2.5, and 3 becomes +3.
        if (gameEvent is AgentFloatEvent gain)
            TextPopup.Spawn(gain.Agent.Transform.Position, FormattableString.Invariant($"+{gain.Value:0.##}"));
    }
}
