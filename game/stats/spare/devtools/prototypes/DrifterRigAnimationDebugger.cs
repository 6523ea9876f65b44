/*
 * Builds a rig from the look properties and plays activities on it through animator parameters.
 * OnCreated makes and dresses the rig, connects the dropdown and button, and starts the authored
 * activity. OnStarted then shows that activity in the list without notifying, so it is not started
 * a second time.
 */
namespace WrackleGame;

public sealed class ActivityDropDown : Txt_EnumDropdown<Activity>;

/// <summary>A drifter's figure without a drifter, doing whatever is chosen from a list.</summary>
public sealed class DrifterRigAnimationDebugger : Component
{
    [Authored] DrifterLookProperties _drifterLookProperties = null!;
    [Authored] int _attributeVariation;
    [Authored] Navigator.TerrainType _floor = Navigator.TerrainType.Construction;
    [Authored] Activity _activity;
    [Authored] ActivityDropDown _activityDropDown = null!;
    [Authored] Button _transitionButton = null!;

    DrifterRig _drifterRig = null!;

    Animator Animator => _drifterRig.MeshAnimator.Animator;

    protected override void OnCreated()
    {
        // Comes first, because the Animator property and SetActivity both reach through this
        // field.
        _drifterRig = _drifterLookProperties.RigPrefab.Instantiate(Transform);
        _drifterRig.MeshAnimator.Initialize();
        _drifterRig.Randomize(_drifterLookProperties);
        _drifterRig.SetAttributeVariation(_attributeVariation);
        Animator.SetInt(AnimatorHelper.AGENT_PARAMETER_Floor, (int)_floor);
        _activityDropDown.OnSelectionChanged.Add(SetActivity);
        _transitionButton.Clicked.Add(TriggerTransition);
        SetActivity(_activity);
    }

    // The list has filled itself by now.
    protected override void OnStarted() => _activityDropDown.Get<Dropdown>()!.SetValueWithoutNotify(_activity);

    public void SetActivity(Activity activity)
    {
        _drifterRig.AnimationTools.ClearAnimationTools();
        // The number is set before the trigger, so that a transition set off by the trigger finds
        // the new activity and not the last one.
        Animator.SetInt(AnimatorHelper.AGENT_PARAMETER_Activity, (int)activity);
        Animator.SetTrigger(AnimatorHelper.AGENT_PARAMETER_ActivityTrigger);
    }

    public void TriggerTransition() => Animator.SetTrigger(AnimatorHelper.AGENT_PARAMETER_TransitionTrigger);
}
