#pragma once
#include <optional>
#include <string>

#include "net/MaintenanceData.h"
#include "net/MsgRequest.h"

// The first server of every start: tells where a service's server is, or that it is under
// maintenance. What its answers carry is kept here until another one brings it anew.
namespace ZU::RellRouterHandler {

const std::string& serverURL();
void ForgetServerURL();     // so that the next answer's own one can be told
const std::string& type();  // "maintenance" while the service is under maintenance
const std::optional<MaintenanceData>& Maintenance();

// Another router than the configured one.
void setURL(const std::string& url);

void doRellServerInfo(const std::string& projectCode, const std::string& game,
                      const std::string& version, RequestCallback cb);
void doMaintenance(const std::string& projectCode, const std::string& game,
                   const std::string& version, RequestCallback cb);

}  // namespace ZU::RellRouterHandler
