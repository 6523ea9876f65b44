namespace WrackleGame;

/// <summary>
/// The look of a building, a decoration or a piece of debris.
/// Its owner drives it with one number, the progress, which chooses a stage.
/// Where no stages are authored, its models are cut by height.
/// </summary>
public class VisualPrefab : Component
{
    public enum RotationAngles { None = 0, QuarterRotation = 1, HalfRotation = 2 }

    /// <summary>Shown only at full progress: smoke, flags, lamps.</summary>
    [Authored] List<SceneObject> _showOnCompleteVisuals = [];
    [Authored] RotationAngles _rotationLimits;

    /// <summary>Degrees about each axis up to which chance turns it.</summary>
    [Authored] Vector3 _randomRotationRange;

    /// <summary>What chance may multiply its x and z by; -1 mirrors it.</summary>
    [Authored] Vector2 _mirrorRange = Vector2.One;
    [Authored] SelectionLink? _selectionLink;
    [Authored] ThresholdedStates _buildStates = new();

    /// <summary>Instead of the usual sound of a new stage.</summary>
    [Authored] SoundEvent? _buildStatesSFX;

    /// <summary>For debris, which takes its stage in hundreds whenever the town arrives somewhere.</summary>
    [Authored] bool _changesStageSilently;

    /// <summary>Holds the markers of the places where drifters walk.</summary>
    [Authored] SceneObject? _hierarchicalNodeParent;

    /// <summary>The chart hides it while its bounds are out of view.</summary>
    [Authored] bool _frustumCulling;
    [Authored] Vector3 _boundsCenter, _boundsSize;

    readonly List<Renderer> _switchedOff = [];
    List<ModelView> _cutModels = [];
    int? _cutStage;
    SoundEvent? _buildStateSFXOverride;

    public ThresholdedStates BuildStates => _buildStates;

    [OnlyAlive] public SceneObject? HierarhicalNodeParent => _hierarchicalNodeParent.OrNull();

    [OnlyAlive] public SelectionLink? SelectionLink =>
        _selectionLink.OrNull() ?? GetInChildren<SelectionLink>(includeInactive: true);

    public bool FrustumCulling => _frustumCulling;

    public Bounds Bounds => Bounds.Around(_boundsCenter, _boundsSize);

    protected override void OnCreated()
    {
        foreach (var boundary in GetAllInChildren<VisualBoundary>(includeInactive: true)) boundary.SceneObject.SetActive(false);
        this.GetOrAddComponent<OutlineRenderController>();
        _buildStates.StateChangeSFX.Add(stage => PlayStageSound(stage.State.OrNull()?.Transform));
        // Now, before goods are put on its shelves and drifters step on it.
        if (_buildStates.States.Count == 0) _cutModels = GetAllInChildren<ModelView>();
    }

    protected override void OnEnabled()
    {
        ValidateBuildStates();
        _buildStates.Initialize();
        foreach (var renderer in _switchedOff)
            if (renderer.Exists()) renderer.Enabled = true;
        _switchedOff.Clear();
    }

    // An inactive object shows nothing anyway; only a visual that is disabled by itself must hide its renderers.
    protected override void OnDisabled()
    {
        if (Enabled) return;
        _switchedOff.AddRange(GetAllInChildren<Renderer>(includeInactive: true).Where(static renderer => renderer.Enabled));
        foreach (var renderer in _switchedOff) renderer.Enabled = false;
    }

    public virtual void SetProgress(float progress)
    {
        _buildStates.UpdateState(progress);
        CutModels(ModelView.StageAt(progress));
        EnableShowOnCompleteVisuals(progress >= 1);
    }

    public void EnableShowOnCompleteVisuals(bool enabled)
    {
        foreach (var visual in _showOnCompleteVisuals) visual.OrNull()?.SetActive(enabled);
    }

    public void OverrideBuildStateChangeSFX(SoundEvent? sound) => _buildStateSFXOverride = sound;

    /// <summary>Mirrors and turns it by chance, so that no two of a kind look alike.</summary>
    public void Randomize()
    {
        ResetSettings();
        Transform.LocalScale = Mirroring();
        Transform.LocalRotation = ReturnRandomRotation();
    }

    public void ResetSettings()
    {
        Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        Transform.LocalScale = Vector3.One;
    }

    public Vector3 Mirroring()
    {
        var side = Dice.Shared.InDisc();
        return new(side.X < 0 ? _mirrorRange.X : 1, 1, side.Y < 0 ? _mirrorRange.Y : 1);
    }

    public Quaternion ReturnRandomRotation() => Angles.FromEuler(
        Dice.Shared.Range(0, _randomRotationRange.X),
        Dice.Shared.Range(0, _randomRotationRange.Y),
        Dice.Shared.Range(0, _randomRotationRange.Z));

    public int StraightAngle() => _rotationLimits switch
    {
        RotationAngles.QuarterRotation => 90 * Dice.Shared.Range(0, 4),
        RotationAngles.HalfRotation => 180 * Dice.Shared.Range(0, 2),
        _ => 0,
    };

    public void SetReplacementMaterial(Material material)
    {
        foreach (var mesh in GetAllInChildren<MeshRenderer>(includeInactive: true)) mesh.Material = material;
    }

    public void SetColor(Color color)
    {
        foreach (var mesh in GetAllInChildren<MeshRenderer>(includeInactive: true)) mesh.Tint = color;
    }

    public bool ValidateBuildStates()
    {
        if (_buildStates.Validate()) return true;
        Log.Error($"Unable to validate build states for visual prefab '{Debugger.ReturnComponentPath(this)}'", this);
        return false;
    }

    void CutModels(int stage)
    {
        if (_cutModels.Count == 0 || stage == _cutStage) return;
        foreach (var model in _cutModels) model.OrNull()?.Stage = stage;
        // The first progress only says how the thing comes into the world.
        if (_cutStage is not null && !LoadingScreen.IsLoading) PlayStageSound(Transform);
        _cutStage = stage;
    }

    void PlayStageSound(Transform? source)
    {
        if (_changesStageSilently) return;
        AudioManager.Play(
            _buildStateSFXOverride ?? _buildStatesSFX ?? GameSettings.Installed?.AudioSettings.PrefabChangeAudioSound, source);
    }
}
