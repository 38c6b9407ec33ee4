namespace Client.Net;

/// <summary>
/// Decides when requests go out: a bounded number at a time, those of low priority last. Main thread only,
/// unless scripts turn the lock on.
/// </summary>
static class NetReqQueue
{
    /// <summary>The number of sending slots that low-priority requests must leave free.</summary>
    const int KeptFree = 5;

    // FIFO lists. A request is in at most one of them.
    static readonly LinkedList<NetReq> m_sending_request_linked_list = [];
    static readonly LinkedList<NetReq> m_waiting_request_linked_list = [];
    static readonly LinkedList<NetReq> m_low_priority_waiting_request_linked_list = [];

    static readonly Lock m_request_list_lock = new();
    static int MAX_SENDING_LIST_SIZE = 20;
    static int MAX_TOTAL_LIST_SIZE = 100_000;
    static int MAX_REQUEST_QUEUE_COUNT;          // peak number of waiting requests

    public static bool needNetReqQueueLock { get; set; }

    static int WaitingCount => m_waiting_request_linked_list.Count + m_low_priority_waiting_request_linked_list.Count;

    /// <summary>The requests that may be sent. Sent ones stay in the list until they are answered.</summary>
    public static LinkedList<NetReq> SendingList => m_sending_request_linked_list;

    public static void SetMaxSendingListSize(int size) => MAX_SENDING_LIST_SIZE = size;
    public static void SetMaxTotalListSize(int size) => MAX_TOTAL_LIST_SIZE = size;

    /// <summary>Queues the request. Returns false if the queue is full.</summary>
    public static bool TryAddWaitingRequest(NetReq req, bool is_low_priority)
    {
        using var scope = Guard();
        if (!CanWaitRequest()) return false;
        (is_low_priority ? m_low_priority_waiting_request_linked_list : m_waiting_request_linked_list).AddLast(req);
        MAX_REQUEST_QUEUE_COUNT = Math.Max(MAX_REQUEST_QUEUE_COUNT, WaitingCount);
        return true;
    }

    /// <summary>Moves waiting requests to the sending list while it has room.</summary>
    public static void CheckWaitingList()
    {
        using var scope = Guard();
        while (HaveWaitRequest() && CanSendRequest())
        {
            var from = m_waiting_request_linked_list.Count > 0 ? m_waiting_request_linked_list : m_low_priority_waiting_request_linked_list;
            var next = from.First!;
            from.Remove(next);
            m_sending_request_linked_list.AddLast(next);
        }
    }

    public static bool CanWaitRequest() => m_sending_request_linked_list.Count + WaitingCount <= MAX_TOTAL_LIST_SIZE;

    public static bool HaveWaitRequest() => WaitingCount > 0;

    public static bool CanSendRequest() =>
        m_sending_request_linked_list.Count + (m_waiting_request_linked_list.Count == 0 ? KeptFree : 0) < MAX_SENDING_LIST_SIZE;

    public static void RemoveSendRequest(int seq)
    {
        using var scope = Guard();
        // A cancelled request may still be in one of the waiting lists.
        _ = Remove(m_sending_request_linked_list, seq) || Remove(m_waiting_request_linked_list, seq)
            || Remove(m_low_priority_waiting_request_linked_list, seq);
    }

    static bool Remove(LinkedList<NetReq> list, int seq)
    {
        for (var node = list.First; node != null; node = node.Next)
        {
            if (node.Value.m_seq_num != seq) continue;
            list.Remove(node);
            return true;
        }
        return false;
    }

    public static void ClearAllRequests()
    {
        using var scope = Guard();
        m_sending_request_linked_list.Clear();
        m_waiting_request_linked_list.Clear();
        m_low_priority_waiting_request_linked_list.Clear();
    }

    public static void ClearRequestsByCommand(string command)
    {
        using var scope = Guard();
        Remove(m_sending_request_linked_list, command);
        Remove(m_waiting_request_linked_list, command);
        Remove(m_low_priority_waiting_request_linked_list, command);
    }

    static void Remove(LinkedList<NetReq> list, string command)
    {
        for (var node = list.First; node != null;)
        {
            var next = node.Next;
            if (node.Value.m_command == command) list.Remove(node);
            node = next;
        }
    }

    /// <summary>Returns the peak number of waiting requests since the last call, and resets it.</summary>
    public static int GetAndClearMaxCount()
    {
        using var scope = Guard();
        var most = MAX_REQUEST_QUEUE_COUNT;
        MAX_REQUEST_QUEUE_COUNT = WaitingCount;
        return most;
    }

    /// <summary>Takes the lock, if locking is enabled. The lock is re-entrant.</summary>
    static Lock.Scope Guard() => needNetReqQueueLock ? m_request_list_lock.EnterScope() : default;
}
