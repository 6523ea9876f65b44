/*
 * Keeps a drifter's figure and the record of what it wears in step. A look arrives slot by slot
 * through SetMaterial and SetPart, whether from a wardrobe, a save or another rig, and both store
 * the choice before they change the model, so that it can later be copied or turned back into
 * indices. Activities go through TryBegin, which filters out repeats, and then to the world's or
 * the portrait's animator. Effects are kept in a list of their own, which is emptied whenever a
 * look is applied through its indices.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>The visible figure of a drifter, in the world or in a portrait: it wears a look and acts out an activity.</summary>
public sealed class DrifterRig : Component
{
    [Authored] EGender _gender;
    [Authored] ModelView _figure = null!;
    [Authored] MeshAnimator _meshAnimator = null!;
    [Authored] DrifterEyesHandler _eyesHandler = null!;
    [Authored] AnimationTools _animationTools = null!;

    /// <summary>Which of the model's colour slots each colour of a look dyes.</summary>
    [Authored] Dictionary<DrifterColorSlot, string> _colorSlots = [];

    /// <summary>
    /// Indexed by the slot's number, so the values of both slot enums must run from 0 without gaps.
    /// An entry is null until its slot is first set.
    /// </summary>
    readonly DrifterLookPart?[] _parts = new DrifterLookPart?[DrifterLookSlots.Parts.Count];
    readonly DrifterLookMaterialProperties?[] _colors = new DrifterLookMaterialProperties?[DrifterLookSlots.Colors.Count];
    readonly List<Particles> _particleSystems = [];

    public EGender Gender => _gender;
    public MeshAnimator MeshAnimator => _meshAnimator;
    public DrifterEyesHandler EyesHandler => _eyesHandler;
    public AnimationTools AnimationTools => _animationTools;
    /// <summary>
    /// Reading this adds the component if the figure has none yet.
    /// </summary>
    public OutlineRenderController OutlineRenderController => this.GetOrAddComponent<OutlineRenderController>();

    public Activity CurrentActivity { get; private set; } = Activity.None;
    public int AttributeVariation { get; private set; }

    /// <summary>The look's effects that are playing.</summary>
    public IReadOnlyList<Particles> ParticleSystems => _particleSystems;

    public DrifterLookPart? this[DrifterPartSlot slot] => _parts[(int)slot];
    public DrifterLookMaterialProperties? this[DrifterColorSlot slot] => _colors[(int)slot];

    public static DrifterRig Instantiate(AgentDescriptor agentDescriptor, Transform? parent,
        DrifterRigPersistentData? persistentData = null)
    {
        var rig = agentDescriptor.LookProperties.RigPrefab.Instantiate(parent);
        // Comes before Restore, which already writes the attribute variation to the animator.
        rig.MeshAnimator.Initialize();
        if (persistentData is not null) rig.Restore(persistentData, agentDescriptor);
        return rig;
    }

    public static DrifterRig Copy(DrifterRig rig)
    {
        var copy = rig.Instantiate();
        rig.CopyTo(copy);
        return copy;
    }

    public void SetPart(DrifterPartSlot slot, DrifterLookPart part)
    {
        _parts[(int)slot] = part;
        // Where two parts name the same group, the one set last wins. Callers that go through
        // DrifterLookSlots.Parts thus let a later slot, such as Top, override an earlier one, such
        // as Body.
        foreach (var (group, variant) in part.Variants) _figure.SetVariant(group, variant);
        if (slot == DrifterPartSlot.Eyes) _eyesHandler.SetEyes(part);
    }

    public void SetMaterial(DrifterColorSlot slot, DrifterLookMaterialProperties material)
    {
        _colors[(int)slot] = material;
        // A colour slot without a name in _colorSlots dyes nothing, but its choice is still
        // recorded and copied.
        if (_colorSlots.TryGetValue(slot, out var name)) _figure.SetColor(name, material.Color);
    }

    /// <summary>
    /// Hands over variation, colours and parts, but neither the activity nor the effects. Slots
    /// that are empty here leave the other rig's as they are.
    /// </summary>
    public void CopyTo(DrifterRig rig)
    {
        rig.SetAttributeVariation(AttributeVariation);
        foreach (var slot in DrifterLookSlots.Colors)
            if (this[slot] is { } color) rig.SetMaterial(slot, color);
        foreach (var slot in DrifterLookSlots.Parts)
            if (this[slot] is { } part) rig.SetPart(slot, part);
    }

    /// <summary>Gives a bare figure, which has no rig, the look that this one would have.</summary>
    public void DressStandIn(ModelView figure, DrifterLookProperties look, DrifterLookProperties.Indices indices)
    {
        // First this figure's own variants, then those of the look on top: a group that no chosen
        // part names ends up as it is here.
        foreach (var variant in figure.Layout.Variants) figure.SetVariant(variant.Group, _figure.VariantOf(variant.Group));
        foreach (var slot in DrifterLookSlots.Parts)
            if (look[slot].GetValueOrNull(indices[slot]) is { } part)
                foreach (var (group, variant) in part.Variants) figure.SetVariant(group, variant);
        foreach (var (slot, name) in _colorSlots)
            if (look[slot].GetValueOrNull(indices[slot]) is { } material) figure.SetColor(name, material.Color);
    }

    /// <summary>
    /// Applied without a camera, so it ends the running effects and starts none.
    /// </summary>
    public void Randomize(DrifterLookProperties lookProperties) =>
        lookProperties.ApplyIndices(this, lookProperties.GetRandomIndices());

    /// <summary>What the game has lost since the save is drawn anew.</summary>
    public void Restore(DrifterRigPersistentData data, AgentDescriptor agentDescriptor)
    {
        SetAttributeVariation(data.AttributeVariation);
        var look = agentDescriptor.LookProperties;
        foreach (var slot in DrifterLookSlots.Colors)
            if (Resolve(data.Colors[(int)slot], look[slot], "body part meterial") is { } color) SetMaterial(slot, color);
        foreach (var slot in DrifterLookSlots.Parts)
            if (Resolve(data.Parts[(int)slot], look[slot], "body part") is { } part) SetPart(slot, part);

        // The saved number is looked up in PersistenceManager; it is no position in the look's
        // list, as Indices hold. If that fails, a random choice of the look steps in, and null,
        // which leaves the slot untouched, comes back only when the look has none to offer.
        T? Resolve<T>(int index, IReadOnlyList<T> choices, string what) where T : PersistentProperties
        {
            if (PersistenceManager.TryReturnPropertiesReference<T>(index, out var saved)) return saved;
            if (!choices.TryGetRandom(out var drawn)) return null;
            Log.Warning($"Unable to restore {what} for '{agentDescriptor.Name}'. It has been replaced by '{drawn}'", this);
            return drawn;
        }
    }

    public void UpdateActivity(Activity activity, bool forceUpdate = false)
    {
        if (TryBegin(activity, forceUpdate)) _meshAnimator.UpdateAnimator(triggerActivity: true, loopBlock: 0);
    }

    public void UpdatePortraitActivity(AgentDescriptor agentDescriptor, Activity activity, bool forceUpdate = false)
    {
        if (TryBegin(activity, forceUpdate)) _meshAnimator.UpdatePortraitAnimator(agentDescriptor, activity);
    }

    public void SetAttributeVariation(int variation)
    {
        AttributeVariation = variation;
        _meshAnimator.Animator.SetInt(MeshAnimator.AttributeParameter, variation);
    }

    public void SetShadows(bool active)
    {
        // Inactive meshes are included, so that a part shown later has the same setting.
        foreach (var mesh in GetAllInChildren<MeshRenderer>(includeInactive: true)) mesh.CastsShadow = active;
    }

    public void SetPortraitLayer() =>
        SceneObject.SetLayerRecursively(VessaLayerHelper.ToLayer((int)WorldLayers.CharacterPortrait));

    public void SetParticleSystem(Particles template, string parentPath)
    {
        // A path that leads nowhere costs only a warning: the effect then hangs on the rig itself.
        var parent = SceneObject.Find(parentPath);
        if (!parent.Exists())
            Log.Warning(
                $"Unable to attach particle system '{template.Name}' to parent '{parentPath}' because the parent does not exist.",
                this);
        // Not from a pool: it goes with its rig, however that ends.
        var effect = template.Instantiate(parent.Exists() ? parent.Transform : Transform);
        // Gives the effect the template's own offset, turn and size relative to its new parent.
        effect.Transform.CopyLocalPositionRotationAndScale(template.Transform);
        effect.Play();
        _particleSystems.Add(effect);
    }

    /// <summary>What is in the air dies down before the effect goes.</summary>
    public void ClearParticleSystems()
    {
        foreach (var effect in _particleSystems)
        {
            effect.Stop();
            // A routine needs an active object to run on; on an inactive rig the effect is
            // destroyed at once.
            if (SceneObject.ActiveInHierarchy) StartRoutine(DestroyWhenOver(effect));
            else effect.SceneObject.Destroy();
        }
        // Emptied while some effects may still be fading; each of those is now left to its own
        // routine, and a second call doesn't touch it.
        _particleSystems.Clear();
    }

    static IEnumerator DestroyWhenOver(Particles effect)
    {
        while (effect.IsPlaying) yield return null;
        effect.SceneObject.Destroy();
    }

    bool TryBegin(Activity activity, bool forceUpdate)
    {
        // Repeating the current activity leaves tools, eyes and clip alone. As a rig begins with
        // Activity.None, a first call with None does nothing unless it is forced.
        if (!forceUpdate && activity == CurrentActivity) return false;
        CurrentActivity = activity;
        // The tools of the last activity are gone before the caller starts the new one's
        // animation.
        _animationTools.ClearAnimationTools();
        _eyesHandler.UpdateEyestate(activity);
        return true;
    }
}
