/*
 * Panel section for a finished building that has a MedPod. Activate finds the pod, lists the
 * medicine kinds and listens for the pod's updates, each of which redraws patient, medicine and
 * progress; Deactivate undoes this and hides the section.
 */
namespace WrackleGame;

/// <summary>Who lies in a sickbed, with which medicine, how far the cure has come, and what medicines the town has.</summary>
public sealed class MedPodPanel : UiElement, IBuildablePanelElement
{
    [Authored] DrifterSlot _drifterSlot = null!;
    [Authored] InventoryPanelItemSlot _medicationSlot = null!;
    [Authored] FillField _progressSlider = null!;
    [Authored] ChildBehaviourCache<CommunityInventoryItemSlot> _medicinesSlotCache = new();

    MedPod? _medPod;

    public BuildablePanelElementId Id => BuildablePanelElementId.MedPod;

    public bool Activate(Buildable buildable, bool finished)
    {
        // Takes the listener off the pod shown before, or a second call would leave the panel
        // listening to two pods or twice to one.
        Deactivate();
        // On false the section stays hidden, as Deactivate has just left it.
        if (!finished || !buildable.TryReturnBuildableExtendable(out _medPod)) return false;
        SceneObject.SetActive(true);
        _medicinesSlotCache.Reset();
        foreach (var kind in ItemSettings.Current.ReturnItemPropertiesWithTag(Item.Tags.Medicine))
            _medicinesSlotCache.Get(active: true).Initialize(kind);
        _medicinesSlotCache.Trim();
        _medPod.OnUpdated.Add(UpdateState);
        UpdateState(_medPod);
        return true;
    }

    public void Deactivate()
    {
        // There may be no pod yet, or it may be gone along with its building.
        _medPod.OrNull()?.OnUpdated.Remove(UpdateState);
        _medPod = null;
        SceneObject.SetActive(false);
    }

    void UpdateState(MedPod pod)
    {
        _drifterSlot.SetDrifter(pod.OccupyingPatient);
        _medicationSlot.Initialize(pod.Medication?.Properties, pod.Medication is null ? 0 : 1, showCounter: false);
        _progressSlider.Value = pod.Progress;
    }
}
