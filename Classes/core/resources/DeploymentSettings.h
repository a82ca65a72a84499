#pragma once
// What differs from one deployment to the next and never stands in the code: cipher keys, signature words, default hosts.
// They come from "deployment.plist" of the package alone, so that no update replaces them; on a desktop the environment
// variable ZAV_DEPLOYMENT may name another file. None is ever logged. Any thread.
#include <string>
#include <string_view>
#include <vector>

namespace zav {

// "packet_key" (17 characters), "config_key" (20), "page_sign_word" (8), "status_page_host", "feedback_server" (host and
// port), ...; "" when missing. Of the accounts: "account_centre" (address up to the "?"), "account_sign_prefix" and
// "account_sign_suffix" (4 letters each), "login_fallback_host" and its "login_inner_address_1" and "_2". Of the updates:
// "scripts_over_http", "true" where the resource server has no https; "certificates", a PEM file of the package that
// https trusts in place of the phone's store. Of the gift cards: "gift_sign_code" (3 digits).
std::string deploymentSetting(std::string_view name);

#ifndef __ANDROID__
void useDeploymentSettings(const std::string& file);  // from now on, in place of the package's: for practice on other ports
#endif

// The names that the game needs and the file lacks; the start-up reports them.
std::vector<std::string> missingDeploymentSettings();

}  // namespace zav
