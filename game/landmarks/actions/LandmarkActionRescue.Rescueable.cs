using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public sealed partial class LandmarkActionRescue
{
    /// <summary>One who waits: a line of the panel, and somebody to talk to.</summary>
    public sealed class Rescueable : ILandmarkActionToggleable, IDialogueInteractable
    {
        readonly LandmarkActionRescue _action;
        /// <summary>The castaway has said that he comes, and is still talking.</summary>
        bool _rescueOnDialogueEnd;
        bool _hasStartedDialogue;

        public Rescueable(LandmarkActionRescue action, LandmarkRescueable spot, bool unlocked)
        {
            (_action, Spot) = (action, spot);
            Unlocked = unlocked || !TryReturnRequiredItemAndCost(out _, out _);
            spot.Unlockable.OrNull()?.Initialize(this);
        }

        public LandmarkRescueable Spot { get; }
        public bool IsToggled { get; internal set; }
        public bool Unlocked { get; private set; }

        public ActorDescriptor Descriptor => Spot.Descriptor!;
        public ActorBehaviour? Actor => Spot.Actor;
        public Agent? Agent => Spot.Agent;
        public DialogueTreeProperties? DialogueProperties => Descriptor.ActorProfile?.DialogueProperties;
        public string Label => Actor.OrNull()?.Name ?? "NULL";
        public bool IsInteractable => _action.ReturnIsInteractable();
        public bool IsCompleted => !Spot.Exists() || Spot.IsRescued;

        /// <summary>The castaway has been fetched while he still asked for it.</summary>
        public bool IsOver => Spot.Exists() && !Spot.IsWaiting;

        /// <summary>The castaway is spoken to, or somebody is sent for him.</summary>
        public bool IsAttendedTo => _hasStartedDialogue || IsToggled;

        /// <summary>The first of those who wait. His box stands for all.</summary>
        public bool IsFirstWaiting => _action.Rescueables.Find(static one => !one.IsCompleted && one.Actor.Exists()) == this;

        public bool IsSeekingAttention => !IsCompleted && Actor.Exists() && !Actor.IsInPlayerCommunity();

        /// <summary>Sends for all who wait, or calls that off for all.</summary>
        public void Toggle()
        {
            var isWanted = !IsToggled;
            foreach (var one in _action.Rescueables) one.IsToggled = isWanted;
            _action.UpdateState();
        }

        public void SetActive(bool active)
        {
            IsToggled = active;
            _action.UpdateState();
        }

        public bool TryReturnRequiredItemAndCost([NotNullWhen(true)] out ItemProperties? item, out int cost)
        {
            (item, cost) = (Spot.RequiredItem, Spot.RequiredItemCost);
            return item is not null && cost > 0;
        }

        /// <summary>Lets the castaway go, whose price is paid. Buddies leave together, so one price is for all of them.</summary>
        public IEnumerator Unlock()
        {
            foreach (var paidFor in _action.Rescueables.Where(other => other == this || Spot.Buddies.Contains(other.Spot)))
            {
                paidFor.Unlocked = true;
                _action._unlockedRescuables.AddUnique(paidFor.Descriptor.UniqueID);
            }
            if (Spot.Exists() && Spot.Unlockable.Exists()) yield return Spot.Unlockable.Unlock();
        }

        public bool IsAgent(Agent? agent) => Spot.Exists() && agent.Exists() && Actor == agent;

        public void SeekAttention() => Spot.OrNull()?.CallForAttention();

        public bool TryGetMainSpeaker(out AgentDescriptor? speaker) => (speaker = Agent.OrNull()?.Descriptor) is not null;

        /// <summary>What the castaway says. Nothing when he was fetched while the talk waited for another to end.</summary>
        public bool TryGetEntryPoint(out DialogueNodeProperties? entryPoint) =>
            (entryPoint = Spot.Exists() && Spot.IsWaiting
                ? DialogueProperties?.ReturnBranchEntryNode(DialogueBranchType.Rescue)
                : null) is not null;

        /// <summary>Lets the castaway speak. False for one who has nothing to say, or no reason to.</summary>
        public bool TriggerDialogue()
        {
            if (_hasStartedDialogue || !IsInteractable || IsCompleted || IsToggled) return false;
            if (!Agent.Exists() || !TryGetEntryPoint(out _)) return false;
            _hasStartedDialogue = true;
            Agent.UpdateActivity(Activity.Landmark_Speaking);
            DialogueGameEvent.DispatchDialogueStartRequest(this, isAskedFor: true);
            return true;
        }

        public void OnDialogueStarted() => _action.Watch(this);

        public void OnDialogueResponse(DialogueResponseType response, Dialogue? dialogue = null)
        {
            switch (response)
            {
                case DialogueResponseType.None:
                    return;
                case DialogueResponseType.EndOfDialogue when _rescueOnDialogueEnd:
                    _rescueOnDialogueEnd = false;
                    Spot.Rescue();
                    _action.UpdateState();
                    break;
                case DialogueResponseType.EndOfDialogue when IsSeekingAttention:
                    Agent.OrNull()?.UpdateActivity(Activity.Idling);
                    break;
                case DialogueResponseType.Yes when Spot.Exists() && Spot.IsWaiting:
                    _rescueOnDialogueEnd = true;
                    Agent.OrNull()?.UpdateActivity(Activity.Landmark_RescueAccepted);
                    break;
                case DialogueResponseType.No:
                    Agent.OrNull()?.UpdateActivity(Activity.Landmark_RescueRefused);
                    break;
            }
            _hasStartedDialogue = false;
        }
    }
}
