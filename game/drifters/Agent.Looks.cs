/*
 * Carries what the descriptor says over to the attributes, the quirks and the rig, and takes it
 * off again when the descriptor changes. A change keeps one order: the old backgrounds go while
 * Descriptor still names them, then the descriptor changes, then the new backgrounds are applied,
 * and ApplyLooks comes last. ApplyLooks has UpdateRig bring the rig up to date before it dresses
 * it and makes the portrait. Attributes and Quirks must exist beforehand, which Initialize sees
 * to.
 */
namespace WrackleGame;

/// <summary>Puts the descriptor's backgrounds and looks on the body.</summary>
public sealed partial class Agent
{
    public void SetName(string? newName) => Descriptor.SetName(newName);

    public void ApplyBackground(DrifterAttributesEffect? background)
    {
        if (background is null) return;
        Attributes.AddEffect(background);
        background.ApplyQuirks(this);
    }

    /// <summary>
    /// Undoes both halves of ApplyBackground, the effect on the attributes and the quirks, so it
    /// has to get the same background that was applied.
    /// </summary>
    public void RemoveBackground(DrifterAttributesEffect? background)
    {
        if (background is null) return;
        Attributes.RemoveEffect(background);
        background.RemoveQuirks(this);
    }

    public void ApplyPastBackground()
    {
        ApplyBackground(Descriptor.PastBackground);
        if (InPlayerCommunity()) EnableBackgroundDuty();
        Community?.TriggerAgentUpdatedEvents();
    }

    public void ApplyPresentBackground() => ApplyBackground(Descriptor.PresentBackground);

    /// <summary>Gender, voice and look may change with it.</summary>
    public void ForcePastBackground(DrifterAttributesEffect background)
    {
        RemoveBackground(Descriptor.PastBackground);
        Descriptor.SetPastBackground(background);
        ApplyPastBackground();
        ApplyLooks();
    }

    /// <summary>The body becomes somebody else.</summary>
    public void ForceDescriptor(AgentDescriptor descriptor)
    {
        // An equal descriptor ends it here, so its backgrounds aren't taken off and put on again.
        if (descriptor.Equals(Descriptor)) return;
        // Has to precede the swap: RemoveBackgrounds reads the descriptor in place, and afterwards
        // the old effects could no longer be found through it.
        RemoveBackgrounds();
        Descriptor = descriptor;
        descriptor.SetName(descriptor.Name);
        ApplyPastBackground();
        ApplyPresentBackground();
        ApplyLooks();
    }

    /// <summary>Draws a new identity; the caller applies its backgrounds and looks.</summary>
    public void Reroll(IReadOnlyList<DrifterAttributesEffect> pastBackgrounds,
        IReadOnlyList<DrifterAttributesEffect> presentBackgrounds)
    {
        // The draw hands the descriptor new backgrounds, so the old ones must come off first.
        RemoveBackgrounds();
        Descriptor.Reroll(pastBackgrounds.GetRandom(), presentBackgrounds.GetRandom());
        Community?.TriggerAgentUpdatedEvents();
    }

    public void ApplyLooks(DrifterRigPersistentData? drifterRigData = null)
    {
        UpdateRig(drifterRigData);
        if (drifterRigData is null) Descriptor.ApplyLooks(DrifterRig);
        else Descriptor.RestoreLooks(DrifterRig);
        DrifterRig.SetAttributeVariation(Descriptor.AttributesVariation);
        PortraitGenerator.GeneratePortrait(Descriptor);
    }

    public void UpdateRig(DrifterRigPersistentData? drifterRigData)
    {
        // A rig is made for one gender. Destroying it here lets the next check find none and build
        // another.
        if (DrifterRig.Exists() && DrifterRig.Gender != Descriptor.Gender) DrifterRig.SceneObject.Destroy();
        if (!DrifterRig.Exists())
        {
            DrifterRig = DrifterRig.Instantiate(Descriptor, Transform, drifterRigData);
            // A new rig knows nothing of the current activity, and UpdateActivity on the drifter
            // would return early because the activity hasn't changed.
            DrifterRig.UpdateActivity(CurrentActivity);
        }
        OnModifierUpdated();
    }

    /// <summary>
    /// Also called when attributes or the morale category change, which may be before there is a
    /// rig; UpdateRig calls it again once there is one.
    /// </summary>
    public void OnModifierUpdated()
    {
        if (!DrifterRig.Exists() || !Attributes.TryReturnAttribute(DrifterAttributes.AttributeType.Athletics, out var athletics))
            return;
        DrifterRig.MeshAnimator.SetFloat(athletics.AnimationParameter, Attributes.ReturnAttributeModifier(athletics));
    }

    public void ApplyAlternativeLook(DrifterLookProperties look) => Descriptor.ApplyAlternativeLook(look, DrifterRig);

    public void UndoAlternativeLook(DrifterLookProperties? look) => Descriptor.UndoAlternativeLook(look, DrifterRig);

    void RemoveBackgrounds()
    {
        RemoveBackground(Descriptor.PastBackground);
        RemoveBackground(Descriptor.PresentBackground);
    }
}
